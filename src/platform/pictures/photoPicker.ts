import { launchImageLibraryAsync } from 'expo-image-picker'

export type PickedPhoto = { uri: string; width: number; height: number; mimeType: string | null }

/** Lets the person choose one picture of their photos, as it is. null when they did not. */
export async function pickPhoto(): Promise<PickedPhoto | null> {
  const { canceled, assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: false,
    quality: 1,
  })
  const photo = canceled ? undefined : assets[0]
  if (!photo) return null
  const { uri, width, height, mimeType = null } = photo
  return { uri, width, height, mimeType }
}
