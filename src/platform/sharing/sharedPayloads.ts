import { clearSharedPayloads, getSharedPayloads } from 'expo-sharing'

import type { SharedPayloads } from './sharedPayloads.types'

export const sharedPayloads: SharedPayloads | null = {
  read: getSharedPayloads,
  clear: clearSharedPayloads,
}
