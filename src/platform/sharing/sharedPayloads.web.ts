import type { SharedPayloads } from './sharedPayloads.types'

/** Nothing can be shared into a web page. */
export const sharedPayloads: SharedPayloads | null = null
