/** Makes a whole recording of what a take has left, however it ended. One that is whole, or gone, is fine. */
export type JoinTake = (address: string) => Promise<void>
