import { RECORDING_LIMITS, type RecordingContentType } from '@/foundations/limits/limits'

const CONTENT_TYPE_OF_MEDIA_TYPE: Readonly<Record<string, RecordingContentType>> = {
  'audio/mp4': 'audio/mp4',
  'audio/m4a': 'audio/mp4',
  'audio/x-m4a': 'audio/x-m4a',
  'audio/aac': 'audio/aac',
  'audio/mpeg': 'audio/mpeg',
  'audio/mp3': 'audio/mpeg',
  'audio/wav': 'audio/wav',
  'audio/x-wav': 'audio/wav',
  'audio/wave': 'audio/wav',
  'audio/webm': 'audio/webm',
  'video/webm': 'video/webm',
  'video/mp4': 'video/mp4',
  'video/quicktime': 'video/quicktime',
}
export const IMPORT_MEDIA_TYPES = new Map(Object.entries(CONTENT_TYPE_OF_MEDIA_TYPE))

/** The first extension of a type is the one that a file without any gets. */
export const IMPORT_EXTENSIONS: ReadonlyMap<string, RecordingContentType> = new Map([
  ['.m4a', 'audio/mp4'],
  ['.aac', 'audio/aac'],
  ['.mp4', 'video/mp4'],
  ['.mov', 'video/quicktime'],
  ['.mp3', 'audio/mpeg'],
  ['.wav', 'audio/wav'],
  ['.webm', 'audio/webm'],
])

export type FileToCheck = { name: string; mimeType?: string | null; size: number | null }
export type ImportCheck =
  { ok: true; contentType: RecordingContentType; extension: string } | { ok: false; reason: string }

/** Whether Orvo can take a picked file, and as what it is kept and sent. */
export function checkImportedFile({ name, mimeType, size }: FileToCheck): ImportCheck {
  const extension = extensionOf(name)
  const contentType =
    IMPORT_MEDIA_TYPES.get(bareMediaType(mimeType)) ?? IMPORT_EXTENSIONS.get(extension)
  if (!contentType) {
    return refused('Orvo can import audio or video files: m4a, aac, mp3, wav, webm, mp4 or mov.')
  }
  if (size !== null && !(size > 0)) return refused('This file is empty.')
  if (size !== null && size > RECORDING_LIMITS.maxBytes) {
    return refused('This file is over 500 MB. Trim it or export the audio only, then try again.')
  }
  // Any other ending could take the place of the files that the store keeps beside the sound.
  const isKnown = IMPORT_EXTENSIONS.has(extension)
  return { ok: true, contentType, extension: isKnown ? extension : extensionFor(contentType) }
}

const refused = (reason: string): ImportCheck => ({ ok: false, reason })

const bareMediaType = (mimeType: string | null | undefined) =>
  (mimeType ?? '').toLowerCase().split(';', 1)[0]!.trim()

const extensionFor = (contentType: RecordingContentType) =>
  [...IMPORT_EXTENSIONS].find(([, type]) => type === contentType)?.[0] ?? '.m4a'

/** From the last dot on, in lower case; a name that only begins with a dot has none. */
export function extensionOf(fileName: string): string {
  const dot = fileName.lastIndexOf('.')
  return dot > 0 ? fileName.slice(dot).toLowerCase() : ''
}

const KB = 1024
const MB = 1024 * KB

export function formatBytes(bytes: number): string {
  if (bytes < MB) return `${Math.max(1, Math.round(bytes / KB))} KB`
  const megabytes = bytes / MB
  return `${megabytes < 10 ? megabytes.toFixed(1) : Math.round(megabytes)} MB`
}
