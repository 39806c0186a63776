import { useSession } from '@/foundations/account/session'

import type { LocalRecording, MeetingDraft, RecordingProgress } from './localRecording'
import type { RawTakeNote } from './takeJournal'
import { LocalRecordingError } from './recordingErrors'

export type { LocalRecording, MeetingDraft, RecordingProgress } from './localRecording'
export type { RawTakeNote } from './takeJournal'

export type RecordingToSave = {
  sourceUri: string
  transfer: 'move' | 'copy'
  contentType: string
  /** With its leading dot. */
  extension: string
  durationSec: number | null
  meeting: MeetingDraft
  personName: string | null
  uploadName?: string
}

export type RecordingListing = {
  /** The earliest saved first. */
  recordings: LocalRecording[]
  /** One line for each saved recording that cannot be used. */
  problems: string[]
}

export type TakeRecoveryCounts = {
  imported: number
  deleted: number
  dropped: number
  failed: number
}

/** The recordings that one user keeps on this device. Failures are `LocalRecordingError`s. */
export type RecordingStore = {
  save(recording: RecordingToSave): Promise<LocalRecording>
  /** null when there is no such recording. */
  get(id: string): Promise<LocalRecording | null>
  updateProgress(id: string, patch: Partial<RecordingProgress>): Promise<LocalRecording>
  uriOf(recording: LocalRecording): string
  remove(id: string): Promise<void>
  list(): Promise<RecordingListing>
  /** Writes down that a take is being recorded, so that it is found if the app dies. */
  noteRawTake(note: RawTakeNote): Promise<void>
  discardRaw(takeUri: string): Promise<void>
  /** Saves what an interrupted run has left; takes in `skip` are still in use. */
  recoverRawTakes(skip: ReadonlySet<string>): Promise<TakeRecoveryCounts>
  discardRawTakes(skip: ReadonlySet<string>): Promise<number>
  forgetPerson(personId: string): Promise<number>
  /** Calls back after every change of what `list` answers; returns how to stop. */
  subscribe(onChange: () => void): () => void
}

export function createFileRecordingStore(userId: string): RecordingStore {
  throw new LocalRecordingError('io', userId)
}

export function recordingStoreFor(userId: string): RecordingStore {
  return createFileRecordingStore(userId)
}

export function useRecordingStore(): RecordingStore {
  return recordingStoreFor(useSession().userId ?? '')
}
