import type { PageStorage } from './pageStorage.types'

export function pageStorage(): PageStorage | null {
  const storage = window.sessionStorage
  return {
    getItem: (key) => storage.getItem(key),
    setItem: (key, value) => storage.setItem(key, value),
    removeItem: (key) => storage.removeItem(key),
    keys: () => Object.keys(storage),
  }
}
