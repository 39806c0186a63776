import type { HoldTake, HeldTakes } from './takeLocks.types'

/** An app on a phone runs only once, and knows its own takes. */
export const holdTake: HoldTake = () => () => {}
export const heldTakes: HeldTakes = async () => []
