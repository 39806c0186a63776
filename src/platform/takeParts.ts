import type { JoinTake } from './takeParts.types'

/** Phones write a take into one file from the start. */
export const joinTake: JoinTake = async () => {}
