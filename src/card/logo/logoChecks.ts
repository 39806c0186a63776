import { LOGO_UPLOAD_COPY, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { LOGO_UPLOAD_LIMITS } from '@/foundations/limits/limits'
import type { ImageOperation, ImageSize } from '@/platform/pictures/imageEditor.types'

export const CROP_GIF_NOTE = 'Animated GIFs are used as chosen, without cropping.'
export const STILL_ONLY_NOTE =
  'This GIF is too large to keep moving, so it is used as a still image.'

export type LogoContentType = 'image/png' | 'image/gif'

/** The longer side, in pixels, of a still logo as it is uploaded. */
const STILL_EDGE = 1024

const refused = (message: string) => new OrvoApiError('validation', message)
export const unreadableImage = () => refused('Could not read the chosen image.')

export function parseImageDataUrl(
  text: string,
): { contentType: LogoContentType; base64: string } | null {
  const [, contentType, base64] =
    /^data:(image\/png|image\/gif);base64,([A-Za-z0-9+/]+={0,2})$/.exec(text) ?? []
  return contentType && base64 ? { contentType: contentType as LogoContentType, base64 } : null
}

export function isGif({ uri, mimeType }: { uri: string; mimeType?: string | null }): boolean {
  if (mimeType) return mimeType.toLowerCase() === 'image/gif'
  return /^[^?#]*\.gif(?:[?#]|$)/i.test(uri)
}

/** What the first ten bytes of a GIF say about its size. */
export function gifHeaderSize(bytes: Uint8Array): ImageSize | null {
  if (bytes.length < 10) return null
  const signature = String.fromCharCode(...bytes.subarray(0, 6))
  if (signature !== 'GIF87a' && signature !== 'GIF89a') return null
  const numberAt = (place: number) => bytes[place]! + bytes[place + 1]! * 256
  return { width: numberAt(6), height: numberAt(8) }
}

export function checkLogoSize(contentType: LogoContentType, sizeInBytes: number): void {
  if (!Number.isFinite(sizeInBytes) || sizeInBytes <= 0) throw unreadableImage()
  if (contentType === 'image/gif' && sizeInBytes > LOGO_UPLOAD_LIMITS.gifMaxBytes) {
    throw refused(LOGO_UPLOAD_COPY.gifTooLarge)
  }
  if (contentType === 'image/png' && sizeInBytes > LOGO_UPLOAD_LIMITS.maxBytes) {
    throw refused(LOGO_UPLOAD_COPY.tooLarge)
  }
}

export function checkGifEdges({ width, height }: ImageSize): void {
  if (Math.max(width, height) > LOGO_UPLOAD_LIMITS.gifMaxEdgePx) {
    throw refused(LOGO_UPLOAD_COPY.gifTooWide)
  }
}

/** Brings the longer side down to `edge`; a smaller image stays as it is. */
export function stillResize({ width, height }: ImageSize, edge = STILL_EDGE): ImageOperation[] {
  if (Math.max(width, height) <= edge) return []
  return [{ resize: width >= height ? { width: edge } : { height: edge } }]
}
