/** Makes one file of a take that may still lie in parts. A take that is whole, or gone, is fine. */
export type JoinTake = (address: string) => Promise<void>

/** Claims a take for this run of the app, as long as it lives. */
export type HoldTake = (address: string) => void

/** Whether another window of the app is at this take right now. */
export type IsHeldElsewhere = (address: string) => Promise<boolean>
