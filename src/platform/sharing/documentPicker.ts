import { getDocumentAsync } from 'expo-document-picker'
import { Platform } from 'react-native'

import type { PickDocument } from './documentPicker.types'

export const pickDocument: PickDocument = async (mediaTypes) => {
  const { canceled, assets } = await getDocumentAsync({
    type: mediaTypes,
    copyToCacheDirectory: true,
    // Only browsers read this: a whole recording as text would fill the memory.
    base64: false,
  })
  if (canceled) return null
  return (assets ?? []).map(({ uri, name, mimeType, size, lastModified }) => ({
    uri,
    name,
    mimeType: mimeType ?? null,
    size: size ?? null,
    lastModified: lastModified ?? null,
    isCopy: Platform.OS !== 'web',
  }))
}
