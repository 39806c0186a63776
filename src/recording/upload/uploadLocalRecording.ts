import type { UploadTicket } from '@/foundations/api/accountRecords'
import type { MeetingDetail, MeetingStatus } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { describeError } from '@/foundations/errors/errorTexts'
import { isOrvoApiError, isRefusal } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException } from '@/foundations/reporting/reporting'

import { LocalRecordingError, UploadCancelledError } from '../store/recordingErrors'
import type { LocalRecording, RecordingStore } from '../store/recordingStore'
import { addLatePerson } from './addLatePerson'
import { isKeyReused, prepareUpload } from './prepareUpload'
import {
  checkRecordingLimits,
  durationOf,
  isDebrief,
  mayUploadAgain,
  progressOf,
  serverHasAudio,
  type UploadProgress,
  type UploadStep,
} from './uploadRules'

export type UploadContext = {
  api: OrvoApi
  store: RecordingStore
  onProgress?: (progress: UploadProgress) => void
  warn?: (line: string) => void
  isCancelled?: () => boolean
  /** Stops a transfer under way. */
  signal?: AbortSignal
  newKey?: () => string
}

export type UploadOutcome = {
  meetingId: string
  meetingStatus: MeetingStatus
  localCleanup: 'deleted' | 'failed'
}

type Arrived = { meetingId: string; meetingStatus: MeetingStatus }

const timedKey = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`

/**
 * Takes a recording to the backend and then deletes it here. Each step is written down, so that a later
 * run goes on where this one ended, however it ended.
 */
export async function uploadLocalRecording(
  context: UploadContext,
  recording: LocalRecording,
): Promise<UploadOutcome> {
  const run = createRun(context, recording.id)
  checkRecordingLimits(recording, isDebrief(recording))

  let current = recording
  for (let attempt = 1; ; attempt += 1) {
    if (!current.progress.fileUploaded || !current.progress.recordingId) {
      const sent = await run.send(current)
      if ('meetingStatus' in sent) return run.finish(sent)
      current = sent
    }
    const completed = await run.complete(current, attempt === 1)
    if ('meetingStatus' in completed) return run.finish(completed)
    current = completed
  }
}

function createRun(context: UploadContext, id: string) {
  const { api, store, onProgress, signal } = context
  const { warn = console.warn, isCancelled = () => false, newKey = timedKey } = context

  const report = (step: UploadStep, fraction: number) => onProgress?.(progressOf(step, fraction))
  function begin(step: UploadStep) {
    if (isCancelled()) throw new UploadCancelledError()
    report(step, 0)
  }

  async function findMeeting(meetingId: string): Promise<MeetingDetail | null> {
    try {
      return await api.getMeeting(meetingId)
    } catch (error) {
      if (isRefusal(error, 'not_found')) return null
      throw error
    }
  }

  /** The backend is past the state that a call needs: did the sound arrive, or must it go again? */
  async function afterConflict(
    meetingId: string,
    recordingId: string | null,
    failure: unknown,
  ): Promise<Arrived | 'upload_again' | 'unknown'> {
    if (!isRefusal(failure, 'conflict')) return 'unknown'
    let detail: MeetingDetail
    try {
      detail = await api.getMeeting(meetingId)
    } catch (error) {
      warn(
        `[recording] could not check meeting ${meetingId} after a conflict ` +
          `(${describeError(failure)}): ${describeError(error)}`,
      )
      throw error
    }
    if (serverHasAudio(detail, recordingId)) {
      return { meetingId, meetingStatus: detail.meeting.status }
    }
    return mayUploadAgain(detail) ? 'upload_again' : 'unknown'
  }

  async function prepare(recording: LocalRecording, known: string | null) {
    const preparation = { api, recording, warn, newKey }
    const reply = await prepareUpload(preparation, known)
    await store.updateProgress(id, {
      meetingId: reply.meeting.id,
      recordingId: reply.recording.id,
      fileUploaded: false,
      // One that is prepared again keeps its people.
      ...(reply.meeting.id !== known && { personId: recording.meeting.personId }),
    })
    return reply
  }

  /** Who it is with may have been chosen while the sound was on its way. */
  async function bringPersonAlong(meetingId: string): Promise<void> {
    try {
      const { meeting, progress } = (await store.get(id)) ?? {}
      const personId = meeting?.personId
      if (!personId || progress?.personId === undefined || personId === progress.personId) return
      await addLatePerson(api, meetingId, personId, progress.personId)
    } catch (error) {
      // The next try brings them along, unless they are gone.
      if (isOrvoApiError(error) && !isRefusal(error, 'not_found', 'validation')) throw error
      logFailure(`[recording] could not add the person to ${meetingId}`, error, 'recording.person')
    }
  }

  async function putFile(recording: LocalRecording, ticket: UploadTicket): Promise<void> {
    try {
      await api.putRecordingFile(
        ticket,
        store.uriOf(recording),
        (fraction) => report('sending', fraction),
        signal,
      )
    } catch (error) {
      throw signal?.aborted ? new UploadCancelledError() : error
    }
  }

  return {
    /** Ends with the sound at a ticket, or with the news that the backend has it already. */
    async send(recording: LocalRecording): Promise<LocalRecording | Arrived> {
      const { meetingId, recordingId } = recording.progress
      begin('preparing')
      if (meetingId && isDebrief(recording)) {
        const detail = await findMeeting(meetingId)
        if (detail && serverHasAudio(detail, recordingId)) {
          return { meetingId, meetingStatus: detail.meeting.status }
        }
      }

      let known = meetingId
      let reply
      try {
        reply = await prepare(recording, known)
        if (!known && hasExpired(reply.upload)) {
          // The answer to an earlier run, whose ticket has run out since.
          known = reply.meeting.id
          reply = await prepare(recording, known)
        }
      } catch (failure) {
        const found = known ? await afterConflict(known, null, failure) : 'unknown'
        if (typeof found === 'object') return found
        throw failure
      }

      begin('sending')
      await putFile(recording, reply.upload)
      return store.updateProgress(id, { recordingId: reply.recording.id, fileUploaded: true })
    },

    /** Ends with the backend at work, or with a recording whose sound has to be sent once more. */
    async complete(
      recording: LocalRecording,
      maySendAgain: boolean,
    ): Promise<LocalRecording | Arrived> {
      const { meetingId, recordingId } = recording.progress
      if (!meetingId || !recordingId) {
        throw new LocalRecordingError(
          'corrupt_metadata',
          `Recording ${id} is marked uploaded but has no meeting id`,
        )
      }
      begin('completing')
      const key = recording.idempotency.complete
      const ask = (askedKey: string) =>
        api.completeRecording(
          recordingId,
          { actualBytes: recording.byteSize, ...durationOf(recording) },
          askedKey,
        )
      try {
        const { meeting } = await ask(key).catch((refusal: unknown) => {
          if (!isRefusal(refusal, 'not_found') && !isKeyReused(refusal)) throw refusal
          // The key can stand for an earlier upload, whose meeting was deleted since.
          return ask(`${key}_${newKey()}`)
        })
        return { meetingId, meetingStatus: meeting.status }
      } catch (failure) {
        const found = await afterConflict(meetingId, recordingId, failure)
        if (typeof found === 'object') return found
        const lapsed = { recordingId: null, fileUploaded: false }
        if (found === 'upload_again' && maySendAgain) {
          warn(
            `[recording] the server let the upload of ${id} lapse; ` +
              `sending it again into meeting ${meetingId}`,
          )
          return store.updateProgress(id, lapsed)
        }
        // Asking again could only be refused again, so the next run has to send the sound anew.
        if (isLostUpload(failure)) await store.updateProgress(id, lapsed)
        throw failure
      }
    },

    async finish(arrived: Arrived): Promise<UploadOutcome> {
      report('cleaning_up', 0)
      await bringPersonAlong(arrived.meetingId)
      let localCleanup: UploadOutcome['localCleanup'] = 'deleted'
      try {
        await store.remove(id)
      } catch (error) {
        localCleanup = 'failed'
        warn(
          `[recording] uploaded ${id} but could not delete the local copy: ${describeError(error)}`,
        )
        captureException(error, 'recording.cleanup')
      }
      report('cleaning_up', 1)
      return { ...arrived, localCleanup }
    },
  }
}

const hasExpired = ({ expiresAt }: UploadTicket) => Date.parse(expiresAt) <= Date.now()

/** The file arrived damaged or not at all, or what it belonged to is gone. */
const isLostUpload = (failure: unknown) =>
  isRefusal(failure, 'not_found', 'conflict') ||
  (isOrvoApiError(failure) && failure.problem === 'upload_mismatch')
