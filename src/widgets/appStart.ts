// Taken as this file loads, which the root route does before anything else.
const startedAtMs = Date.now()

/** When this run of the app began, in milliseconds since 1970. */
export const appStartedAtMs = (): number => startedAtMs
