import { Platform } from 'react-native'

import { captureException } from '@/foundations/reporting/reporting'
import { sharedPayloads } from '@/platform/sharing/sharedPayloads'

import { checkImportedFile, type ImportCheck } from '../upload/importRules'
import {
  discardStagedRecording,
  stageSharedFile,
  statSharedFile,
  sweepContainer,
  sweepStaging,
  warn,
} from './sharedFiles'
import {
  isSharedItem,
  payloadKey,
  pendingShareKey,
  type Selection,
  selectSharedRecording,
  type SharedItem,
} from './sharedItems'
import { ANDROID_SHARE_IN_ENABLED } from './sharedSettings'

export const NOT_A_RECORDING_REASON =
  'Orvo imports audio or video files: m4a, aac, mp3, wav, webm, mp4 or mov. ' +
  'Share the recording itself, not a link to it.'
export const MISSING_REASON = 'The shared recording is no longer on this phone. Share it again.'
export const UNREADABLE_REASON =
  'Orvo could not open the shared recording. Share it again from the other app.'
const NAMELESS_ITEM = 'Shared item'
const MALFORMED_KEY = 'malformed'

export type AcceptedFile = Extract<ImportCheck, { ok: true }>
export type TakenRecording = {
  /** A copy of our own, which whoever takes it deletes or saves. */
  uri: string
  name: string
  size: number
  modifiedAt: number | null
  check: AcceptedFile
  ignoredCount: number
}
export type TakeResult =
  | { status: 'none' }
  | { status: 'rejected'; name: string; reason: string }
  | { status: 'taken'; recording: TakenRecording }

/** Found but not yet acknowledged: React may throw away a first render and take again. */
let held: TakeResult | null = null
let warnedOfBuild = false

type Read = { items: SharedItem[]; malformed: number } | { error: unknown }

function readItems(): Read {
  if (!sharedPayloads) return { error: new Error('Nothing can be shared into a web page') }
  if (Platform.OS === 'android' && !ANDROID_SHARE_IN_ENABLED) {
    clearQuietly()
    return { error: new Error('Share-sheet import is switched off on Android') }
  }
  try {
    const payload = sharedPayloads.read()
    const all: unknown[] = Array.isArray(payload) ? payload : payload ? [payload] : []
    const items = all.filter(isSharedItem)
    const malformed = all.length - items.length
    if (malformed > 0) {
      console.warn(`[share] ignored ${malformed} shared item(s) of an unknown shape`)
    }
    return { items, malformed }
  } catch (error) {
    if (!warnedOfBuild) warn('share-sheet import is not available in this build', error)
    warnedOfBuild = true
    clearQuietly()
    return { error }
  }
}

function clearQuietly(): void {
  try {
    sharedPayloads?.clear()
  } catch (error) {
    warn('could not clear the shared payload', error)
  }
}

/** Looks at what other apps have shared, and leaves it there. */
export function readSharedRecording(): Selection {
  const read = readItems()
  if ('error' in read) return { status: 'unavailable', error: read.error }
  const { items, malformed } = read
  if (items.length > 0 || malformed === 0) return selectSharedRecording(items, statSharedFile)
  const error = new TypeError(
    `the share extension handed over ${malformed} item(s) of an unknown shape`,
  )
  return { status: 'unreadable', name: NAMELESS_ITEM, error, key: MALFORMED_KEY, uris: [] }
}

/** Takes the shared recording into the app; the same answer until it is acknowledged. */
export function takeSharedRecording(): TakeResult {
  if (held) return held
  const selection = readSharedRecording()
  if (selection.status === 'unavailable' || selection.status === 'none') return { status: 'none' }
  held = take(selection)
  clearIfUnchanged(selection.key)
  return held
}

export function acknowledgeTake(result: TakeResult): void {
  if (held === result) held = null
}

const rejected = (name: string, reason: string): TakeResult => ({
  status: 'rejected',
  name,
  reason,
})

function take(selection: Exclude<Selection, { status: 'unavailable' | 'none' }>): TakeResult {
  switch (selection.status) {
    case 'not_a_recording':
      return rejected(NAMELESS_ITEM, NOT_A_RECORDING_REASON)
    case 'missing':
      console.warn('[share] the shared recording is no longer on this phone')
      return rejected(selection.name, MISSING_REASON)
    case 'unreadable':
      warn('could not read the shared recording', selection.error)
      captureException(selection.error, 'recording.share_read')
      return rejected(selection.name, UNREADABLE_REASON)
    case 'file':
      return stage(selection)
  }
}

function stage({ file, ignoredCount }: Extract<Selection, { status: 'file' }>): TakeResult {
  const { uri, name, mimeType, modifiedAt, check } = file
  if (!check.ok) return rejected(name, check.reason)
  const copy = stageSharedFile(uri, check.extension)
  if (!copy.ok) {
    warn('could not copy the shared recording into Orvo', copy.error)
    captureException(copy.error, 'recording.share_stage')
    return rejected(name, UNREADABLE_REASON)
  }
  const { size } = copy
  if (size === null || !Number.isFinite(size)) {
    discardStagedRecording(copy.uri)
    console.warn('[share] could not measure the copied shared recording')
    return rejected(name, UNREADABLE_REASON)
  }
  // Other apps may not tell the size, or tell a wrong one.
  const copyCheck = checkImportedFile({ name, mimeType, size })
  if (!copyCheck.ok) {
    discardStagedRecording(copy.uri)
    return rejected(name, copyCheck.reason)
  }
  return {
    status: 'taken',
    recording: { uri: copy.uri, name, size, modifiedAt, check: copyCheck, ignoredCount },
  }
}

/** A share is offered once, but another that came meanwhile is still to be seen. */
function clearIfUnchanged(key: string): void {
  const now = readItems()
  if ('error' in now) return
  const keyNow = payloadKey(now.items) ?? (now.malformed > 0 ? MALFORMED_KEY : null)
  if (keyNow !== key) return
  try {
    sharedPayloads?.clear()
  } catch (error) {
    warn('could not clear the shared payload', error)
    captureException(error, 'recording.share_cleanup')
  }
}

/** Deletes the copies that nobody has taken, but for one that is still wanted. */
export function sweepStagingDirectory(keep: string | null): void {
  const wanted = held?.status === 'taken' ? [held.recording.uri] : []
  sweepStaging(keep ? [...wanted, keep] : wanted)
}

/** Deletes what share extensions left on an iPhone and is not waiting to be taken. */
export function sweepSharedContainer(): void {
  if (Platform.OS !== 'ios') return
  const read = readItems()
  if ('items' in read) sweepContainer(read.items.map(({ value }) => value))
}

/** What was shared for one account is not for the next. */
export function dropPendingShares(): void {
  const selection = readSharedRecording()
  const key = pendingShareKey(selection)
  if (key !== null && 'uris' in selection) {
    const { length } = selection.uris
    console.warn(
      `[share] the account left this phone; dropping a pending share (${length} ${length === 1 ? 'file' : 'files'})`,
    )
    clearIfUnchanged(key)
  }
  sweepStagingDirectory(null)
}
