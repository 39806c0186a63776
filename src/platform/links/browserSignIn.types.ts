/** What the backend is told about where a sign-in in the browser comes back to. */
export type SignInPlatform = 'ios' | 'web'

/**
 * Opens a sign-in page that comes back to `returnUrl`, and answers the address it came back with, or null
 * when the person left it. On the web this very page goes there, so an answer only comes when it did not.
 */
export type OpenSignIn = (url: string, returnUrl: string) => Promise<string | null>
