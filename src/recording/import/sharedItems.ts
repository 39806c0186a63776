import { checkImportedFile, type ImportCheck } from '../upload/importRules'
import { fileNameFromUri } from './sharedAddresses'

const SHARE_TYPES = ['text', 'url', 'audio', 'image', 'video', 'file'] as const
type ShareType = (typeof SHARE_TYPES)[number]

/** What another app handed over: the address of a file, or a text itself. */
export type SharedItem = { value: string; shareType: ShareType; mimeType?: string | null }

export function isSharedItem(item: unknown): item is SharedItem {
  if (typeof item !== 'object' || item === null) return false
  const { value, shareType, mimeType } = item as Record<string, unknown>
  return (
    typeof value === 'string' &&
    SHARE_TYPES.includes(shareType as ShareType) &&
    (mimeType === undefined || mimeType === null || typeof mimeType === 'string')
  )
}

const isFile = ({ shareType }: SharedItem) => shareType !== 'text' && shareType !== 'url'
const isCandidate = (item: SharedItem) => isFile(item) && item.shareType !== 'image'

/** What was found at a shared address. */
export type FileProbe =
  | { state: 'present'; name: string; size: number | null; modifiedAt: number | null }
  | { state: 'missing'; name: string }
  | { state: 'unreadable'; name: string; error: unknown }

export type SharedFile = {
  uri: string
  name: string
  mimeType: string | null
  size: number | null
  modifiedAt: number | null
  check: ImportCheck
}

/** `key` names the set of items; `uris` are those of its files. */
type Found = { key: string; uris: string[] }
export type Selection =
  | { status: 'unavailable'; error: unknown }
  | { status: 'none' }
  | ({ status: 'not_a_recording' } & Found)
  | ({ status: 'missing'; name: string } & Found)
  | ({ status: 'unreadable'; name: string; error: unknown } & Found)
  | ({ status: 'file'; file: SharedFile; ignoredCount: number } & Found)

/** Tells one set of shared items from another; null when nothing is shared. */
export const payloadKey = (items: readonly SharedItem[]): string | null =>
  items.length > 0 ? items.map(({ shareType, value }) => `${shareType}|${value}`).join('\n') : null

/** The one recording among what was shared: the first that can still be read. */
export function selectSharedRecording(
  items: readonly SharedItem[],
  probe: (address: string) => FileProbe,
): Selection {
  const key = payloadKey(items)
  if (key === null) return { status: 'none' }
  const found = { key, uris: items.filter(isFile).map(({ value }) => value) }
  const candidates = items.filter(isCandidate)
  if (!candidates[0]) return { status: 'not_a_recording', ...found }

  let missing: string | undefined
  let unreadable: { name: string; error: unknown } | undefined
  for (const { value: uri, mimeType } of candidates) {
    const result = probe(uri)
    const name = result.name || fileNameFromUri(uri)
    if (result.state === 'missing') missing ??= name
    if (result.state === 'unreadable') unreadable ??= { name, error: result.error }
    if (result.state !== 'present') continue
    const { size, modifiedAt } = result
    const type = mimeType?.trim() || null
    return {
      status: 'file',
      file: {
        uri,
        name,
        mimeType: type,
        size,
        modifiedAt,
        check: checkImportedFile({ name, mimeType: type, size }),
      },
      ignoredCount: items.length - 1,
      ...found,
    }
  }
  if (unreadable) return { status: 'unreadable', ...unreadable, ...found }
  return { status: 'missing', name: missing ?? fileNameFromUri(candidates[0].value), ...found }
}

export const pendingShareKey = (selection: Selection): string | null =>
  'key' in selection ? selection.key : null
