import type { PageStorage } from './pageStorage.types'

export const pageStorage = (): PageStorage | null => window.sessionStorage
