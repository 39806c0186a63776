import type { ImageSize } from '@/platform/pictures/imageEditor.types'
import { pickPhoto } from '@/platform/pictures/photoPicker'
import { pickDocument } from '@/platform/sharing/documentPicker'
import { files } from '@/platform/storage/files'

import { gifHeaderSize, isGif, parseImageDataUrl, unreadableImage } from './logoChecks'
import { type LogoFlow, requestWebsiteLogo } from './logoFlow'
import type { LogoNoun } from './logoNoun'

export type LogoSource = 'photos' | 'files' | 'website'

/** `gif` is the size of one that is to be used as it is; null for a still image. */
export type PickedLogoImage = { uri: string; gif: ImageSize | null }

type PickOptions = {
  flow: LogoFlow
  noun: LogoNoun
  /** Looked up at once; null lets the person type an address. */
  website: string | null
  /** Is told of each file that has to go when the job is over. */
  temporary: Set<string>
}

/** Gives nothing when the person chose nothing. */
export function pickLogoImage(
  source: LogoSource,
  options: PickOptions,
): Promise<PickedLogoImage | null> {
  if (source === 'website') return fromWebsite(options)
  return source === 'files' ? fromFile(options) : fromPhotos()
}

async function fromPhotos(): Promise<PickedLogoImage | null> {
  const photo = await pickPhoto()
  if (!photo) return null
  const { uri, width, height } = photo
  return { uri, gif: isGif(photo) ? { width, height } : null }
}

async function fromFile({ temporary }: PickOptions): Promise<PickedLogoImage | null> {
  const [file] = (await pickDocument(['image/png', 'image/jpeg', 'image/gif'])) ?? []
  if (!file) return null
  temporary.add(file.uri)
  if (!isGif(file)) return { uri: file.uri, gif: null }
  const gif = gifHeaderSize(await files.readStart(file.uri, 10))
  if (!gif) throw unreadableImage()
  return { uri: file.uri, gif }
}

async function fromWebsite({
  flow,
  website,
  noun,
  temporary,
}: PickOptions): Promise<PickedLogoImage | null> {
  const image = await requestWebsiteLogo(flow, website, noun)
  if (!image) return null
  const content = parseImageDataUrl(image.dataUrl)
  if (!content) throw unreadableImage()
  const moves = content.contentType === 'image/gif'
  const uri = `${files.cache}website-logo-${Date.now()}.${moves ? 'gif' : 'png'}`
  temporary.add(uri)
  await files.writeBytes(uri, bytesOf(content.base64))
  return { uri, gif: moves ? { width: image.width, height: image.height } : null }
}

const bytesOf = (base64: string) =>
  Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))
