/** Claims a file for this run of the app, as long as it lives. */
export type ClaimFile = (address: string) => void

/** Whether another window of the app is at work on this file right now. */
export type IsClaimedElsewhere = (address: string) => Promise<boolean>

/**
 * Runs an operation while no other window runs one of that name. `signal` ends the wait for its turn,
 * which rejects with the signal's reason, but not the operation.
 */
export type RunAlone = <Value>(
  name: string,
  operation: () => Promise<Value>,
  signal?: AbortSignal,
) => Promise<Value>
