import { randomUUID } from 'expo-crypto'

import { useSession } from '@/foundations/account/session'
import { describeError } from '@/foundations/errors/errorTexts'
import { claimFile, isClaimedElsewhere } from '@/platform/otherWindows'
import { joinTake } from '@/platform/sound/takeParts'
import { files } from '@/platform/storage/files'

import { createQueue } from './createQueue'
import { leftTakesOf, type TakeRecoveryCounts } from './leftTakes'
import type { LocalRecording, RecordingProgress, RecordingToSave } from './localRecording'
import { recordFilesIn, recordNameOf } from './recordFiles'
import { describeFsError, LocalRecordingError } from './recordingErrors'
import { RECORDINGS_FOLDER } from './sweepTakes'
import { takeJournalIn, type RawTakeNote } from './takeJournal'

export type { TakeRecoveryCounts } from './leftTakes'
export type {
  LocalRecording,
  MeetingDraft,
  RecordingProgress,
  RecordingToSave,
} from './localRecording'
export type { RawTakeNote } from './takeJournal'

export type RecordingListing = {
  /** The earliest saved first. */
  recordings: LocalRecording[]
  /** One line for each saved recording that cannot be used. */
  problems: string[]
}

/** The recordings that one user keeps on this device. Failures are `LocalRecordingError`s. */
export type RecordingStore = {
  save(recording: RecordingToSave): Promise<LocalRecording>
  /** null when there is no such recording. */
  get(id: string): Promise<LocalRecording | null>
  updateProgress(id: string, patch: Partial<RecordingProgress>): Promise<LocalRecording>
  /** Who the recording is with, chosen after it was saved. One that is gone meanwhile stays gone. */
  setPerson(id: string, personId: string | null, personName: string | null): Promise<void>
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
  /** The account is deleted: what is still being saved, also by another window, does not stay. */
  close(): Promise<void>
  /** The account is let in again, and keeps its recordings. */
  reopen(): Promise<void>
  /** Calls back after every change of what `list` answers; returns how to stop. */
  subscribe(onChange: () => void): () => void
}

/** Lies in the folder of an account that is deleted. */
const CLOSED_MARK = 'closed'

const USER_ID = /^[A-Za-z0-9_-]{1,128}$/

export function createFileRecordingStore(userId: string): RecordingStore {
  if (!USER_ID.test(userId)) {
    throw new LocalRecordingError('io', 'The signed-in user id cannot be used as a folder name')
  }
  const folder = `${RECORDINGS_FOLDER}${userId}/`
  const closedMark = folder + CLOSED_MARK
  const records = recordFilesIn(folder)
  const journal = takeJournalIn(folder)
  const inTurn = createQueue(folder)
  /** Details are written before the sound arrives; until then they are no damaged recording. */
  const arriving = new Set<string>()
  const listeners = new Set<() => void>()
  const changed = () => listeners.forEach((listener) => listener())

  const presentIds = async () => (await records.ids()).filter((id) => !arriving.has(id))

  async function save(recording: RecordingToSave): Promise<LocalRecording> {
    const { sourceUri, transfer, extension, uploadName, ...details } = recording
    const source = await attempt('save the recording file', async () => {
      await joinTake(sourceUri)
      return files.stat(sourceUri)
    })
    if (!source.exists) {
      throw new LocalRecordingError('missing_source', 'No recording file to save')
    }
    if (!(source.sizeInBytes > 0)) {
      throw new LocalRecordingError('empty_file', 'The recording file is empty')
    }

    const id = randomUUID()
    const fileName = id + extension
    const saved: LocalRecording = {
      version: 3,
      id,
      fileName,
      uploadName: uploadName ?? fileName,
      contentType: details.contentType,
      byteSize: source.sizeInBytes,
      durationSec: details.durationSec,
      savedAt: new Date().toISOString(),
      meeting: details.meeting,
      personName: details.personName,
      idempotency: { prepare: randomUUID(), complete: randomUUID() },
      progress: { meetingId: null, recordingId: null, fileUploaded: false },
    }
    arriving.add(id)
    claimFile(folder + id)
    try {
      await attempt('write the recording details', async () => {
        await files.makeFolder(folder)
        await records.write(saved).catch((error: unknown) => withdraw(id, error))
      })
      await attempt('save the recording file', () =>
        records.bringIn(sourceUri, transfer, saved).catch((error: unknown) => withdraw(id, error)),
      )
    } finally {
      arriving.delete(id)
    }
    await journal.forget(sourceUri)
    await removeIfClosed(id)
    changed()
    return saved
  }

  /** Comes last in a save: whoever empties a closed account either finds the recording or is found here. */
  async function removeIfClosed(id: string): Promise<void> {
    try {
      if ((await files.stat(closedMark)).exists) await inTurn(() => records.remove(id))
    } catch (error) {
      console.warn(
        `[recording] could not tell whether ${id} may stay on this phone: ${describeFsError(error)}`,
      )
    }
  }

  /** Takes back what a failed save has written, and fails with what went wrong. */
  async function withdraw(id: string, reason: unknown): Promise<never> {
    try {
      await records.removeDetails(id)
    } catch (error) {
      console.warn(
        `[recording] could not remove details for unsaved ${id}: ${describeError(error)}`,
      )
    }
    throw reason
  }

  async function removeSilentRecords(): Promise<void> {
    try {
      for (const id of await presentIds()) {
        // Another window may be saving it, and its sound is still to come.
        if (await isClaimedElsewhere(folder + id)) continue
        if (await records.removeSilent(id)) changed()
      }
    } catch (error) {
      console.warn(`[recording] could not tidy up saved recordings: ${describeFsError(error)}`)
    }
  }

  const leftTakes = leftTakesOf(journal, save)
  /** Windows that open together would each bring back the same take. */
  const oneRecovery = createQueue(`${folder}recovery`)

  return {
    save,
    uriOf: records.soundAt,

    get: (id) => attempt(`read recording ${id}`, () => inTurn(() => records.read(id))),

    async updateProgress(id, patch) {
      const updated = await attempt(`update recording ${id}`, () =>
        inTurn(async () => {
          const recording = await records.read(id)
          if (!recording) {
            throw new LocalRecordingError('missing_file', `Recording ${id} has no saved details`)
          }
          const next = { ...recording, progress: { ...recording.progress, ...patch } }
          await records.write(next)
          return next
        }),
      )
      changed()
      return updated
    },

    async setPerson(id, personId, personName) {
      await attempt(`update recording ${id}`, () =>
        inTurn(async () => {
          const recording = await records.read(id)
          if (recording) await records.write(withPerson(recording, personId, personName))
        }),
      )
      changed()
    },

    async remove(id) {
      await attempt(`delete recording ${id}`, () => inTurn(() => records.remove(id)))
      changed()
    },

    list: () =>
      attempt('list saved recordings', () =>
        inTurn(async () => {
          const listing: RecordingListing = { recordings: [], problems: [] }
          for (const id of await presentIds()) {
            try {
              const recording = await records.read(id)
              if (!recording || arriving.has(id)) continue
              if (!(await files.stat(records.soundAt(recording))).exists) {
                throw new LocalRecordingError('missing_file', `Audio for ${id} is missing`)
              }
              listing.recordings.push(recording)
            } catch (error) {
              // Another window may be saving it, and its sound is still to come.
              if (await isClaimedElsewhere(folder + id)) continue
              const problem = `${recordNameOf(id)}: ${describeError(error)}`
              console.warn(`[recording] skipped a saved recording: ${problem}`)
              listing.problems.push(problem)
            }
          }
          listing.recordings.sort((a, b) => (a.savedAt < b.savedAt ? -1 : 1))
          return listing
        }),
      ),

    noteRawTake: (note) => attempt('note the take being recorded', () => journal.note(note)),

    async discardRaw(takeUri) {
      try {
        await attempt('delete the discarded recording', () => files.remove(takeUri))
      } finally {
        await journal.forget(takeUri)
      }
    },

    async recoverRawTakes(skip) {
      const counts = await oneRecovery(() => leftTakes.recover(skip))
      await inTurn(removeSilentRecords)
      return counts
    },

    discardRawTakes: leftTakes.discard,

    async forgetPerson(personId) {
      const count = await inTurn(async () => {
        let forgotten = 0
        for (const id of await attempt('list saved recordings', presentIds)) {
          const recording = await records.read(id).catch((error: unknown) => {
            console.warn(
              '[recording] skipped an unreadable saved recording while forgetting a person: ' +
                describeError(error),
            )
            return null
          })
          if (recording?.meeting.personId !== personId) continue
          await attempt(`update recording ${id}`, () =>
            records.write(withPerson(recording, null, null)),
          )
          forgotten += 1
        }
        return forgotten
      })
      if (count > 0) changed()
      return count
    },

    close: () =>
      attempt('close the recordings of a deleted account', async () => {
        await files.makeFolder(folder)
        await files.writeText(closedMark, '')
      }),
    reopen: () => attempt('reopen the recordings', () => files.remove(closedMark)),

    subscribe(onChange) {
      listeners.add(onChange)
      return () => void listeners.delete(onChange)
    },
  }
}

const withPerson = (
  recording: LocalRecording,
  personId: string | null,
  personName: string | null,
): LocalRecording => ({ ...recording, meeting: { ...recording.meeting, personId }, personName })

async function attempt<Value>(what: string, operation: () => Promise<Value>): Promise<Value> {
  try {
    return await operation()
  } catch (error) {
    if (error instanceof LocalRecordingError) throw error
    throw new LocalRecordingError('io', `Could not ${what}: ${describeFsError(error)}`, error)
  }
}

const stores = new Map<string, RecordingStore>()

/** The one store of a user in this run of the app. */
export function recordingStoreFor(userId: string): RecordingStore {
  const known = stores.get(userId)
  if (known) return known
  const store = createFileRecordingStore(userId)
  stores.set(userId, store)
  return store
}

/** The stores of the accounts that are deleted. */
export async function closedStores(): Promise<RecordingStore[]> {
  const closed: RecordingStore[] = []
  for (const userId of await files.list(RECORDINGS_FOLDER)) {
    const { exists } = await files.stat(`${RECORDINGS_FOLDER}${userId}/${CLOSED_MARK}`)
    if (exists) closed.push(recordingStoreFor(userId))
  }
  return closed
}

/** The recordings of whoever is signed in. */
export function useRecordingStore(): RecordingStore {
  const { userId } = useSession()
  if (!userId) {
    throw new LocalRecordingError('io', 'Recordings are kept per user, and no one is signed in')
  }
  return recordingStoreFor(userId)
}
