/** On a phone the splash screen still covers the app. */
export const Waiting = () => null
