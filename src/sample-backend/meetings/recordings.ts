/*
 * Takes a recording in through three calls: preparing stores a pending recording and issues a
 * ticket, putting the file marks it as arrived, and completing hands the meeting to the pipeline.
 * Replies are kept under their idempotency key, so a repeated request is answered without being
 * carried out twice. The calls share the recordings and meetings in the state and must come in
 * this order, before the ticket lapses. Checks come before writes, except that a lapsed ticket is
 * marked as such while the call is refused.
 */
import type { UploadTicket } from '@/foundations/api/accountRecords'
import type {
  CompleteReply,
  DebriefPrepareInput,
  Meeting,
  PrepareReply,
  RecordingCompleteInput,
  RecordingPrepareInput,
} from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { RECORDING_CONTENT_TYPES, RECORDING_LIMITS } from '@/foundations/limits/limits'

import type { Identities } from '../account/identities'
import type { Logos } from '../account/logos'
import type { MockCalendar } from '../calendars/calendar'
import { isInstant, publicRecording, wait } from '../frame'
import type { Frame } from '../frame'
import { idOfTicket, LOGO_STORAGE, RECORDING_STORAGE } from '../sampleAddresses'
import { mockAiProcessing } from '../state/aiProcessing'
import type { StoredRecording } from '../state/mockState'
import type { Pipeline } from './pipeline'

/**
 * Anchored at both ends, so the whole key must fit: 7 characters are too few and a space anywhere
 * is refused.
 */
const IDEMPOTENCY_KEY = /^[A-Za-z0-9_-]{8,255}$/
const TICKET_LIFETIME_MS = 15 * 60_000
/**
 * Each step waits half the latency, so an upload takes twice the latency and reports 0.25, 0.5,
 * 0.75 and 1.
 */
const PUT_STEPS = 4
const BYTES_PER_MB = 1_048_576

type PrepareInput = Omit<RecordingPrepareInput, 'idempotencyKey'> & { title?: string }
type DebriefInput = Omit<DebriefPrepareInput, 'idempotencyKey'>
type CompleteInput = Omit<RecordingCompleteInput, 'recordingId' | 'idempotencyKey'>

/**
 * What a recorded meeting and a debrief have in common when they are created; a debrief brings
 * neither people nor a start.
 */
type NewMeeting = Pick<Meeting, 'source' | 'consentRecorded' | 'title'> &
  Pick<DebriefInput, 'identityId' | 'kind' | 'context'> & {
    personIds?: string[]
    startedAt?: string
  }

type RecordingParts = {
  frame: Frame
  pipeline: Pipeline
  identities: Identities
  logos: Logos
  calendar: Pick<MockCalendar, 'eventById' | 'linkMeeting'>
  /**
   * Left out, a file counts as arrived once the upload steps are through.
   */
  retainUploadedFile?: (fileAddress: string, recordingId: string) => Promise<void>
}

export function createRecordings(parts: RecordingParts) {
  const { frame, pipeline, identities, logos, calendar, retainUploadedFile } = parts
  const { state, now, iso, newId, problem, latencyMs } = frame

  // Runs before the stored replies are looked up, so without consent even a repeated request is
  // refused.
  function checkRequest(idempotencyKey: string) {
    if (!mockAiProcessing(state.me.user.aiProcessingConsent).allowed) {
      throw problem('consent_required', 'Allow AI processing to continue.')
    }
    if (!IDEMPOTENCY_KEY.test(idempotencyKey)) {
      throw problem(
        'validation_failed',
        'The idempotency key must be 8 to 255 letters, digits, underscores or hyphens',
      )
    }
  }

  function checkUpload(
    { contentType, expectedBytes, durationSeconds }: DebriefInput,
    maxBytes: number,
    maxSeconds: number,
  ) {
    // The type is compared as a whole, so one with parameters passes only if it is listed that
    // way.
    if (!(RECORDING_CONTENT_TYPES as readonly string[]).includes(contentType)) {
      throw problem('unsupported_media_type', `Unsupported content type ${contentType}`)
    }
    // Also turns away NaN and fractions, which a plain comparison with 1 would not all catch.
    if (!Number.isInteger(expectedBytes) || expectedBytes < 1) {
      throw problem('validation_failed', 'expectedBytes must be a positive integer')
    }
    if (expectedBytes > maxBytes) {
      // Only for the message: 500 * 1_048_576 bytes read as 500 MB.
      const limit = Math.round(maxBytes / BYTES_PER_MB)
      throw problem('payload_too_large', `Recordings are limited to ${limit} MB`)
    }
    // A length may be left out. The negated range also refuses NaN, which would slip through a
    // test for too small or too large.
    if (durationSeconds !== undefined && !(durationSeconds >= 1 && durationSeconds <= maxSeconds)) {
      throw problem('validation_failed', `durationSeconds must be between 1 and ${maxSeconds}`)
    }
  }

  function createMeeting(input: NewMeeting): Meeting {
    // The start, the people and the identity can each be refused, so all three are settled before
    // anything is stored. A refusal then leaves no meeting behind.
    if (input.startedAt !== undefined && !isInstant(input.startedAt)) {
      throw problem('validation_failed', 'startedAt must be an ISO 8601 instant with an offset')
    }
    const people = (input.personIds ?? []).map((personId) => {
      const { id, displayName, company } = frame.requirePerson(personId)
      return { id, displayName, company }
    })
    const identityId = identities.resolve(input.identityId).id

    const createdAt = iso()
    // Brought to UTC: 02:00 at +02:00 is kept as midnight with a Z. Without an offset the text
    // would be read in the zone of the machine, hence the check above.
    const startedAt = input.startedAt ? new Date(input.startedAt).toISOString() : createdAt
    const context = input.context?.trim() || null
    const meeting: Meeting = {
      id: newId('mtg'),
      identityId,
      ...(input.kind && { kind: input.kind }),
      source: input.source,
      status: 'awaiting_upload',
      failureReason: null,
      title: input.title,
      context,
      consentRecorded: input.consentRecorded,
      consentRecordedAt: input.consentRecorded ? createdAt : null,
      startedAt,
      durationSeconds: null,
      language: null,
      people,
      createdAt,
      updatedAt: createdAt,
    }
    // Both instants are empty, so the pipeline leaves the meeting alone until its recording is
    // complete.
    state.meetings.set(meeting.id, {
      meeting,
      recap: null,
      transcript: null,
      followup: null,
      readyAt: null,
      recappingAt: null,
    })
    // Dated by the start of the meeting rather than by now, so a meeting entered later still
    // stands at its own time in each person's timeline.
    for (const { id } of people) {
      frame.addEvent({
        personId: id,
        kind: 'meeting_linked',
        occurredAt: startedAt,
        meetingId: meeting.id,
        details: { source: meeting.source, ...(context && { context }) },
      })
    }
    frame.touchPeople(meeting, startedAt)
    return meeting
  }

  function meetingToRecord(input: PrepareInput): Meeting {
    const { calendarEventId } = input
    // Looked up before the meeting is created, so an unknown event leaves nothing behind.
    const event = calendarEventId === undefined ? null : calendar.eventById(calendarEventId)
    if (calendarEventId !== undefined && !event) {
      throw problem('not_found', 'Calendar event not found')
    }
    // A title in the request wins over the event's; without either it stays null.
    const meeting = createMeeting({ ...input, title: input.title ?? event?.title ?? null })
    // The link needs the new meeting's id and so comes last.
    if (event) calendar.linkMeeting(event.id, meeting.id)
    return meeting
  }

  function meetingToUploadAgain(meetingId: string): Meeting {
    const { meeting } = pipeline.require(meetingId)
    const { status, failureReason } = meeting
    // Only a failure of the upload itself opens the meeting again. After transcription_failed the
    // recording is there, and another ticket is refused.
    const uploadFailed =
      status === 'failed' && ['upload_failed', 'upload_expired'].includes(failureReason ?? '')
    if (status !== 'awaiting_upload' && !uploadFailed) {
      throw problem('invalid_state', `Meeting ${meetingId} already has its recording`)
    }
    // Undoes the failure, so that the meeting waits for its file like a new one. One that was
    // already waiting keeps its earlier ticket beside the new one.
    meeting.status = 'awaiting_upload'
    meeting.failureReason = null
    return meeting
  }

  // Checks nothing itself: the callers have already checked the request, the upload and the
  // meeting. It stores the recording as pending with no file yet.
  function issueTicket(meeting: Meeting, input: DebriefInput, idempotencyKey: string) {
    const uploadExpiresAt = new Date(now() + TICKET_LIFETIME_MS).toISOString()
    const recording: StoredRecording = {
      id: newId('rec'),
      meetingId: meeting.id,
      state: 'pending',
      contentType: input.contentType,
      expectedBytes: input.expectedBytes,
      actualBytes: null,
      durationSeconds: input.durationSeconds ?? null,
      uploadExpiresAt,
      uploadedAt: null,
      deleteAfter: null,
      createdAt: iso(),
      putDone: false,
    }
    state.recordings.set(recording.id, recording)
    // The recording's id ends the address, and putRecordingFile reads it back from there to find
    // the recording.
    const reply: PrepareReply = {
      meeting,
      recording: publicRecording(recording),
      upload: {
        method: 'PUT',
        url: `${RECORDING_STORAGE}${recording.id}`,
        headers: { 'Content-Type': recording.contentType },
        expiresAt: uploadExpiresAt,
      },
    }
    // Kept only once everything has succeeded, so a refused request can be sent again with the
    // same key.
    state.prepareReplies.set(idempotencyKey, reply)
    return reply
  }

  function requireRecording(recordingId: string): StoredRecording {
    const recording = state.recordings.get(recordingId)
    if (!recording) throw problem('not_found', `Recording ${recordingId} not found`)
    return recording
  }

  function checkArrived(recording: StoredRecording, meeting: Meeting) {
    const { id, uploadExpiresAt } = recording
    // Only a pending recording can lapse, and only after the instant of expiry. This comes before
    // the check for the file, so a file that did arrive does not save a ticket completed too late.
    if (recording.state === 'pending' && Date.parse(uploadExpiresAt) < now()) {
      // Stays although the call is refused: only a failed upload may be prepared again.
      recording.state = 'expired'
      // A later ticket may have brought the recording meanwhile; that meeting has not failed.
      if (meeting.status === 'awaiting_upload') {
        meeting.status = 'failed'
        meeting.failureReason = 'upload_expired'
        meeting.updatedAt = iso()
      }
      throw problem('invalid_state', `The upload ticket for recording ${id} expired`)
    }
    // Met when a ticket that has already been marked expired is tried once more.
    if (recording.state !== 'pending') {
      throw problem('invalid_state', `Recording ${id} is ${recording.state}`)
    }
    // Changes nothing, so the file can still be sent and the completion tried again while the
    // ticket lasts.
    if (!recording.putDone) {
      throw problem('invalid_state', 'The file has not reached storage yet')
    }
  }

  return {
    /** Sends a file the way storage takes it: no answer of the backend, so none of its latency. */
    async putRecordingFile(
      ticket: UploadTicket,
      fileAddress: string,
      onProgress?: (fraction: number) => void,
    ): Promise<void> {
      // Logos come through the same call and are told apart by the start of the address alone; the
      // recording steps below do not concern them.
      if (ticket.url.startsWith(LOGO_STORAGE)) {
        logos.receiveFile(ticket, fileAddress, onProgress)
        return
      }
      const recordingId = idOfTicket(ticket.url)
      const recording = state.recordings.get(recordingId)
      if (!recording) {
        throw problem('not_found', `Upload ticket ${recordingId} was never issued`)
      }
      // Asked before the first wait, so a missing file reports no progress.
      if (!fileAddress) throw problem('validation_failed', 'No local file to upload')
      for (let step = 1; step <= PUT_STEPS; step++) {
        await wait(latencyMs / 2)
        onProgress?.(step / PUT_STEPS)
      }
      try {
        await retainUploadedFile?.(fileAddress, recordingId)
      } catch (cause) {
        // Turned into an error like those of the backend, with the cause kept for whoever handles
        // it.
        throw apiErrorFromProblem(
          'internal_error',
          `Mock storage could not keep the file: ${describeError(cause)}`,
          { cause },
        )
      }
      // Set only after the file has been kept. If keeping it fails, the recording stays pending
      // and the same ticket can be used again.
      recording.putDone = true
    },

    operations: {
      prepareRecording(input: PrepareInput, idempotencyKey: string): PrepareReply {
        checkRequest(idempotencyKey)
        // The key alone decides: the stored reply comes back even if the input differs or its
        // ticket has lapsed. A new attempt therefore needs a new key.
        const answeredBefore = state.prepareReplies.get(idempotencyKey)
        if (answeredBefore) return answeredBefore
        checkUpload(input, RECORDING_LIMITS.maxBytes, RECORDING_LIMITS.maxDurationSec)
        // Without a meeting id a meeting is created; with one, that meeting takes another ticket
        // and the other meeting fields of the input are not used.
        const meeting =
          input.meetingId === undefined
            ? meetingToRecord(input)
            : meetingToUploadAgain(input.meetingId)
        return issueTicket(meeting, input, idempotencyKey)
      },

      prepareDebrief(input: DebriefInput, idempotencyKey: string): PrepareReply {
        checkRequest(idempotencyKey)
        const answeredBefore = state.prepareReplies.get(idempotencyKey)
        if (answeredBefore) return answeredBefore
        // Debriefs have limits of their own, but share the store of replies with prepareRecording,
        // so a key used there is answered here too.
        checkUpload(input, RECORDING_LIMITS.debriefMaxBytes, RECORDING_LIMITS.debriefMaxDurationSec)
        // The fixed fields follow the spread and so win over anything of the same name in the
        // input.
        const meeting = createMeeting({
          ...input,
          source: 'debrief',
          consentRecorded: false,
          title: null,
        })
        return issueTicket(meeting, input, idempotencyKey)
      },

      completeRecording(
        recordingId: string,
        input: CompleteInput,
        idempotencyKey: string,
      ): CompleteReply {
        checkRequest(idempotencyKey)
        const answeredBefore = state.completeReplies.get(idempotencyKey)
        if (answeredBefore) {
          // Only ids were stored, so a repeated completion shows the meeting as it is now, perhaps
          // already ready. If it has been deleted since, the call is refused as not found.
          const { meeting } = pipeline.require(answeredBefore.meetingId)
          return {
            meeting,
            recording: publicRecording(requireRecording(answeredBefore.recordingId)),
          }
        }
        const recording = requireRecording(recordingId)
        // Asked before checkArrived, which would report the same recording as an invalid state
        // instead of a conflict.
        if (recording.state === 'uploaded') {
          throw problem('conflict', `Recording ${recordingId} is already complete`)
        }
        const entry = pipeline.require(recording.meetingId)
        const { meeting } = entry
        checkArrived(recording, meeting)

        recording.state = 'uploaded'
        // A size or length that the completion leaves out is taken from what was announced when
        // the ticket was prepared.
        recording.actualBytes = input.actualBytes ?? recording.expectedBytes
        recording.uploadedAt = iso()
        recording.durationSeconds = input.durationSeconds ?? recording.durationSeconds
        // The meeting had no length until now; it takes the recording's, which may still be null.
        meeting.durationSeconds = recording.durationSeconds
        pipeline.start(entry, 'transcribing')
        // Written last, so a completion that was refused on the way can be repeated with the same
        // key.
        state.completeReplies.set(idempotencyKey, { meetingId: meeting.id, recordingId })
        return { meeting, recording: publicRecording(recording) }
      },
    },
  }
}
