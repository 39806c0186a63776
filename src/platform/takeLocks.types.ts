/** Tells the app's other browser tabs that a take is in use; gives back how to let go of it. */
export type HoldTake = (address: string) => () => void
/** The takes that any tab is using. One that was closed or has crashed holds none. */
export type HeldTakes = () => Promise<string[]>
