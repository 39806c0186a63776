/** Makes one file of a take that may still lie in parts. A take that is whole, or gone, is fine. */
export type JoinTake = (address: string) => Promise<void>
