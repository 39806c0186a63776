import type { HoldTake, IsHeldElsewhere, JoinTake } from './takeParts.types'

/** Phones write a take into one file from the start, and run the app once. */
export const joinTake: JoinTake = async () => {}
export const holdTake: HoldTake = () => {}
export const isHeldElsewhere: IsHeldElsewhere = async () => false
