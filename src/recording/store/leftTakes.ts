import { isClaimedElsewhere } from '@/platform/otherWindows'
import { files } from '@/platform/storage/files'

import { activeTakes } from './activeTakes'
import type { RecordingToSave } from './localRecording'
import { describeFsError } from './recordingErrors'
import { findTake } from './takeFiles'
import type { RawTakeNote, TakeJournal } from './takeJournal'

export type TakeRecoveryCounts = {
  imported: number
  deleted: number
  dropped: number
  failed: number
}

/** What becomes of the takes that an interrupted run of the app has left in the journal. */
export function leftTakesOf(
  journal: TakeJournal,
  save: (take: RecordingToSave) => Promise<unknown>,
) {
  /** null when the journal cannot be read. */
  async function idleTakes(skip: ReadonlySet<string>): Promise<RawTakeNote[] | null> {
    try {
      const notes = await journal.read()
      // A recording may have begun while the journal was being read.
      const busy = activeTakes()
      const idle = notes.filter(({ uri }) => !skip.has(uri) && !busy.has(uri))
      const elsewhere = await Promise.all(idle.map(({ uri }) => isClaimedElsewhere(uri)))
      return idle.filter((_note, index) => !elsewhere[index])
    } catch (error) {
      console.warn(`[recording] could not read the raw-take journal: ${describeFsError(error)}`)
      return null
    }
  }

  async function recoverOne(note: RawTakeNote): Promise<'imported' | 'deleted' | 'dropped'> {
    const take = await findTake(note.uri)
    if (!take) return 'dropped'
    if (!((await files.stat(take)).sizeInBytes > 0)) {
      await files.remove(take)
      return 'deleted'
    }
    await save({
      sourceUri: take,
      transfer: 'move',
      contentType: note.contentType,
      extension: note.extension,
      durationSec: null,
      personName: null,
      meeting: {
        source: note.capture,
        personId: null,
        context: null,
        ...(note.calendarEventId !== undefined && { calendarEventId: note.calendarEventId }),
        startedAt: note.startedAt,
        consentRecorded: false,
      },
    })
    return 'imported'
  }

  return {
    async recover(skip: ReadonlySet<string>): Promise<TakeRecoveryCounts> {
      const counts: TakeRecoveryCounts = { imported: 0, deleted: 0, dropped: 0, failed: 0 }
      const notes = await idleTakes(skip)
      if (!notes) return { ...counts, failed: 1 }
      for (const note of notes) {
        try {
          counts[await recoverOne(note)] += 1
          await journal.forget(note.uri)
        } catch (error) {
          counts.failed += 1
          console.warn(
            `[recording] could not recover a take left on this phone: ${describeFsError(error)}`,
          )
        }
      }
      return counts
    },

    async discard(skip: ReadonlySet<string>): Promise<number> {
      let discarded = 0
      for (const { uri } of (await idleTakes(skip)) ?? []) {
        try {
          const take = await findTake(uri)
          if (take) await files.remove(take)
          await journal.forget(uri)
          discarded += 1
        } catch (error) {
          console.warn(
            `[recording] could not delete a take left on this phone: ${describeFsError(error)}`,
          )
        }
      }
      return discarded
    },
  }
}
