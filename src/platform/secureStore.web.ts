/** A browser has no safe place for an app's secrets, so there is no such store. */
export const secureStore = null
