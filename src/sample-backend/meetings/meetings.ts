/*
 * Lists, reads, changes, deletes and transcribes again the meetings held in the sample backend's
 * shared state. Operations reach a meeting through the pipeline, which first applies the moves
 * that are due, so even a read can change a meeting's status. Recordings, reminders and events
 * live in collections of their own and are tied to a meeting by its id alone, which is why
 * deleting one has to visit them all. What can be refused is checked before the first write.
 */
import { DAY_MS } from '@/contracts/time/spans'
import type { Page } from '@/foundations/api/accountRecords'
import type {
  Meeting,
  MeetingDetail,
  MeetingListItem,
  TranscriptionRetryReply,
} from '@/foundations/api/meetingRecords'
import type { MeetingChanges, MeetingFilter } from '@/foundations/api/operations'

import type { Identities } from '../account/identities'
import { compareTexts, publicRecording } from '../frame'
import type { Frame } from '../frame'
import { mockAiProcessing } from '../state/aiProcessing'
import type { MeetingEntry } from '../state/mockState'
import { isInternalRecap } from '../state/sampleContent'
import type { RecapHistory } from '../transcripts/recapHistory'
import type { Pipeline } from './pipeline'
import {
  MOCK_RETRIES_PER_MEETING,
  MOCK_RETRY_RATE_LIMIT_MS,
  mockMeetingAudio,
  mockRetryRefusal,
  mockTranscriptionRetry,
} from './transcriptionRetry'
import type { MockTranscriptionRetryScenario } from './transcriptionRetry'

const PAGE_SIZE_DEFAULT = 20
const PAGE_SIZE_MAX = 100
const TITLE_MAX = 200
const CONTEXT_MAX = 800
export const MEETING_PEOPLE_MAX = 10

type MeetingParts = {
  frame: Frame
  pipeline: Pipeline
  history: RecapHistory
  identities: Identities
  retryScenario: MockTranscriptionRetryScenario
}

export function createMeetings(parts: MeetingParts) {
  const { frame, pipeline, history, identities, retryScenario } = parts
  const { state, now, iso, problem } = frame

  // The map yields recordings in the order in which they were added, and the filter keeps it.
  const recordingsOf = (meetingId: string) =>
    [...state.recordings.values()]
      .filter((recording) => recording.meetingId === meetingId)
      .map(publicRecording)

  /** What is left of a meeting's sound, and whether it may be transcribed again. */
  function audioAndRetry(meeting: Meeting) {
    // Worked out anew at each call, so a change of consent or of the retention days shows at the
    // next read. The retry depends on the audio, hence the order.
    const { audioRetentionDays, aiProcessingConsent } = state.me.user
    const audio = mockMeetingAudio(meeting, recordingsOf(meeting.id), audioRetentionDays, now())
    const { allowed } = mockAiProcessing(aiProcessingConsent)
    return {
      audio,
      transcriptionRetry: mockTranscriptionRetry(meeting, audio, retryScenario, allowed),
    }
  }

  function checkChanges(patch: MeetingChanges, meeting: Meeting) {
    if (Object.keys(patch).length === 0) {
      throw problem('validation_failed', 'At least one field is required')
    }
    const { title, context, personIds, consentRecorded } = patch
    // An absent or null title counts as length 1 and passes: undefined leaves the title alone and
    // null clears it. Only a text that is blank once trimmed, or too long, is refused. The context
    // below follows the same rule.
    const titleLength = title?.trim().length ?? 1
    if (titleLength === 0 || titleLength > TITLE_MAX) {
      throw problem('validation_failed', 'Invalid meeting title')
    }
    const contextLength = context?.trim().length ?? 1
    if (contextLength === 0 || contextLength > CONTEXT_MAX) {
      throw problem('validation_failed', 'Invalid meeting context')
    }
    if (personIds) {
      // Unknown people are refused first, by requirePerson. Then a repeated id shows as a smaller
      // set: two times per_lena gives size 1 against length 2. An empty list passes and unlinks
      // everybody.
      personIds.forEach(frame.requirePerson)
      if (personIds.length > MEETING_PEOPLE_MAX || new Set(personIds).size < personIds.length) {
        throw problem('validation_failed', 'Invalid meeting people')
      }
    }
    // Even false is refused for a debrief; the field has to be left out.
    if (consentRecorded !== undefined && meeting.source === 'debrief') {
      throw problem('invalid_state', 'Debriefs do not record consent')
    }
  }

  const operations = {
    listMeetings(filter: MeetingFilter = {}): Page<MeetingListItem> {
      const { personId, status, identityId, cursor, limit = PAGE_SIZE_DEFAULT } = filter
      const entries = pipeline.entries()
      if (!Number.isInteger(limit) || limit < 1 || limit > PAGE_SIZE_MAX) {
        throw problem('validation_failed', 'Invalid page limit')
      }
      // A cursor carries the filters of its list and then an offset: per_lena with status
      // recapping gives mock-meetings:per_lena:recapping:-: and a number. The limit is not part of
      // it, so the page size may change between pages.
      const prefix = `mock-meetings:${[personId, status, identityId].map((part) => `${part ?? '-'}:`).join('')}`
      const offset = cursor === undefined ? 0 : offsetOf(cursor, prefix)
      if (offset === null) throw problem('validation_failed', 'Invalid meeting cursor')

      // With a person given, the status is left out here and applied only after the page is cut.
      // Offsets then count all of that person's meetings, and nextCursor must be followed even
      // from an empty page. Without a person the status filters the rows themselves. The id
      // settles equal stamps, which keeps the order the same from page to page.
      const rows = entries
        .map((entry) => ({ ...entry.meeting, summaryLine: summaryLine(entry) }))
        .filter(
          (row) =>
            (identityId === undefined || row.identityId === identityId) &&
            (personId === undefined
              ? status === undefined || row.status === status
              : row.people.some(({ id }) => id === personId)),
        )
        .sort((a, b) => compareTexts(b.createdAt, a.createdAt) || compareTexts(b.id, a.id))
      // The next page starts where this one ends: with 7 rows and a limit of 3 the cursors carry 3
      // and 6, and the third page has none.
      const end = offset + limit
      return {
        items: rows
          .slice(offset, end)
          .filter((row) => status === undefined || row.status === status),
        nextCursor: end < rows.length ? `${prefix}${end}` : null,
      }
    },

    getMeeting(meetingId: string): MeetingDetail {
      const { meeting, transcript, recap, followup } = pipeline.require(meetingId)
      return {
        meeting,
        recordings: recordingsOf(meetingId),
        transcript,
        recap,
        followup: followup && { id: followup.id, status: followup.status },
        ...audioAndRetry(meeting),
      }
    },

    updateMeeting(meetingId: string, patch: MeetingChanges): Meeting {
      const { meeting } = pipeline.require(meetingId)
      checkChanges(patch, meeting)
      // The identity is resolved before the first assignment, because resolve can still refuse the
      // patch.
      const identityId =
        patch.identityId === undefined
          ? meeting.identityId
          : identities.resolve(patch.identityId).id

      meeting.identityId = identityId
      // Undefined means untouched and null means cleared, so the two must be told apart here.
      if (patch.title !== undefined) meeting.title = patch.title?.trim() ?? null
      if (patch.context !== undefined) meeting.context = patch.context?.trim() ?? null
      if (patch.personIds) {
        // The meeting holds its own id, name and company for each person. checkChanges has already
        // asked for the same ids, so none is unknown here.
        meeting.people = patch.personIds.map((personId) => {
          const { id, displayName, company } = frame.requirePerson(personId)
          return { id, displayName, company }
        })
      }
      if (patch.consentRecorded !== undefined) {
        meeting.consentRecorded = patch.consentRecorded
        // The time follows the flag: withdrawing consent clears it, and recording it again stamps
        // it anew.
        meeting.consentRecordedAt = patch.consentRecorded ? iso() : null
      }
      meeting.updatedAt = iso()
      return meeting
    },

    deleteMeeting(meetingId: string): void {
      pipeline.require(meetingId)
      state.meetings.delete(meetingId)
      history.forget(meetingId)
      // recordingsOf has built its array before the first deletion, so removing from the map does
      // not disturb the loop.
      for (const recording of recordingsOf(meetingId)) state.recordings.delete(recording.id)
      for (const reminder of state.reminders.values()) {
        if (reminder.meetingId === meetingId) reminder.meetingId = null
      }
      // Events about reminders stay, as the reminders themselves do.
      state.events = state.events.filter(
        (event) => event.meetingId !== meetingId || event.kind.startsWith('reminder'),
      )
    },

    retryTranscription(meetingId: string): TranscriptionRetryReply {
      const entry = pipeline.require(meetingId)
      const { meeting } = entry
      if (retryScenario === 'error') {
        throw problem('internal_error', 'The mock could not start the transcription again')
      }
      if (retryScenario === 'not_allowed') {
        throw problem('account_deletion_pending', 'The account is being deleted.')
      }
      const { transcriptionRetry } = audioAndRetry(meeting)
      // Refusals come before the count of retries, so a refused call neither uses up a retry nor
      // is told to wait.
      const reason = mockRetryRefusal(meeting, transcriptionRetry, retryScenario)
      if (reason) return { status: 'refused', reason }

      // The window slides: a retry counts for 24 hours from its own start, and one exactly a day
      // old no longer does.
      const retriedAt = (entry.retriedAt ?? []).filter((instant) => now() - instant < DAY_MS)
      if (retryScenario === 'rate_limited') {
        return { status: 'rate_limited', retryAfterMs: MOCK_RETRY_RATE_LIMIT_MS }
      }
      // New instants are appended, so the first is the oldest and the next to free a place.
      const [oldest] = retriedAt
      if (oldest !== undefined && retriedAt.length >= MOCK_RETRIES_PER_MEETING) {
        // The clock is read again after the filter and may have reached the full day meanwhile;
        // the wait is at least 1 ms even then.
        return { status: 'rate_limited', retryAfterMs: Math.max(1, oldest + DAY_MS - now()) }
      }
      entry.retriedAt = [...retriedAt, now()]
      pipeline.start(entry, 'transcribing')
      // The meeting is transcribing now, the one status in which settle looks at failsAt.
      if (retryScenario === 'fails_again') pipeline.failAgain(entry)
      return { status: 'queued' }
    },
  }
  return { operations, recordingsOf }
}

/** Where a page begins; null for a cursor of another list. */
function offsetOf(cursor: string, prefix: string): number | null {
  // A cursor of another list leaves no digits and ends as 0, which is refused like a number too
  // large to be exact. A written 0 is refused too, since the first page has no cursor.
  const digits = cursor.startsWith(prefix) ? cursor.slice(prefix.length) : ''
  const offset = /^\d+$/.test(digits) ? Number(digits) : 0
  return Number.isSafeInteger(offset) && offset >= 1 ? offset : null
}

function summaryLine({ meeting, recap }: MeetingEntry): string | null {
  if (meeting.status !== 'ready' || !recap) return null
  const { content } = recap
  // The two kinds of recap keep their short text under different names. Line breaks and runs of
  // spaces become single spaces, so that it fits one line; a blank text gives null.
  const summary = isInternalRecap(content) ? content.summary : content.tldr
  return summary.replace(/\s+/g, ' ').trim() || null
}
