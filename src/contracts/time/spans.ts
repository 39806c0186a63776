export const MINUTE_MS = 60_000
export const HOUR_MS = 60 * MINUTE_MS
/** Of a day as clocks count it, not of one in a zone, which can last 23 or 25 hours. */
export const DAY_MS = 24 * HOUR_MS
