import * as SecureStore from 'expo-secure-store'

import type { KeyValueStore } from './keyValueStore.types'

/** Secrets of this device, in the system's own safe. */
export const secureStore: KeyValueStore | null = {
  get: (key) => SecureStore.getItemAsync(key),
  set: (key, value) => SecureStore.setItemAsync(key, value),
  remove: (key) => SecureStore.deleteItemAsync(key),
}
