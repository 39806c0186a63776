import { captureException } from '@/foundations/reporting/reporting'
import { prepareRecorder } from '@/platform/sound/recorder'
import type { Recorder, RecorderReport } from '@/platform/sound/recorder.types'

import { captureFor, type MeetingDetails } from '../kit/meetingDraft'
import { activeTakes, markTakeActive, markTakeSettled } from '../store/activeTakes'
import { describeFsError, RecorderError } from '../store/recordingErrors'
import type { RawTakeNote, RecordingStore } from '../store/recordingStore'
import { RECORDING_CONTENT_TYPE, RECORDING_EXTENSION } from './audioSession'
import type { RecordingKind } from './recorderState'

/** A recorder and the file it writes, which nothing else may touch until `letGo`. */
export type TakeInHand = { recorder: Recorder; file: string; letGo: () => void }

export async function readyTake(onReport: (report: RecorderReport) => void): Promise<TakeInHand> {
  const recorder = await prepareRecorder(onReport)
  const file = recorder.address
  if (!file) {
    recorder.release()
    throw new RecorderError('The recorder did not report a file to record into')
  }
  markTakeActive(file)
  return { recorder, file, letGo: () => markTakeSettled(file) }
}

/** Gives up a take that never began. Some systems have made its file already. */
export async function dropUnused(store: RecordingStore, take: TakeInHand): Promise<void> {
  take.recorder.release()
  try {
    await store.discardRaw(take.file)
  } catch (error) {
    console.warn(
      `[recording] could not delete the file of a take that never began: ${describeFsError(error)}`,
    )
  }
  take.letGo()
}

const NOTE_AGAIN_AFTER_MS = 5000

/** If the app dies now, the next launch finds the take by this note. Never rejects. */
export async function noteForRecovery(
  store: RecordingStore,
  { file }: TakeInHand,
  about: { mode: RecordingKind; startedAt: string; details: MeetingDetails },
): Promise<void> {
  const { calendarEventId } = about.details
  const note: RawTakeNote = {
    uri: file,
    startedAt: about.startedAt,
    capture: captureFor(about.mode),
    contentType: RECORDING_CONTENT_TYPE,
    extension: RECORDING_EXTENSION,
    ...(calendarEventId && { calendarEventId }),
  }
  for (let failures = 0; activeTakes().has(file); failures += 1) {
    try {
      return await store.noteRawTake(note)
    } catch (error) {
      if (failures === 0) {
        captureException(error, 'recording.journal')
        console.warn(`[recording] could not note the take for recovery: ${describeFsError(error)}`)
      }
      // Without the note nobody would ever look for this take again.
      await new Promise((resolve) => setTimeout(resolve, NOTE_AGAIN_AFTER_MS))
    }
  }
}
