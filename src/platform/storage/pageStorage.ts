import type { PageStorage } from './pageStorage.types'

/** A phone runs in no page. */
export const pageStorage = (): PageStorage | null => null
