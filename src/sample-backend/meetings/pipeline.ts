/*
 * Moves meetings from transcribing through recapping to ready, or to failed, by comparing instants
 * kept on the entry with the clock. Starting a meeting writes those instants, settling applies the
 * ones that have passed, and finishing builds the transcript, recap, follow-up and events
 * together. The lookups settle an entry before they return it; code that reads state.meetings
 * directly may see a meeting that has yet to move on.
 */
import type {
  ConversationRecap,
  Meeting,
  MeetingSource,
  Recap,
  RecapContent,
  Transcript,
} from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'

import type { Frame } from '../frame'
import type { MeetingEntry } from '../state/mockState'
import {
  draftFollowup,
  isInternalRecap,
  sampleRecapContent,
  sampleTranscript,
} from '../state/sampleContent'
import type { RecapHistory } from '../transcripts/recapHistory'

export type Pipeline = ReturnType<typeof createPipeline>

type PipelineParts = {
  frame: Frame
  history: RecapHistory
  /** The zone the sample backend was made in; recaps are dated by it. */
  zone: string
  /**
   * From the start to the finished recap. Transcribing takes the first half: with 4000, recapping
   * begins at 2000 and the recap is ready at 4000.
   */
  recapDelayMs: number
}

/**
 * Turns recordings into recaps. Nothing works in the background: a meeting knows when it is to move on,
 * and whoever reads it first applies the moves that are due. Timers only tell the watchers to look.
 */
export function createPipeline({ frame, history, zone, recapDelayMs }: PipelineParts) {
  const { state, now, newId, changeAt, problem } = frame

  // Does not ask whether the meeting may start; that is for the caller to check. A start at
  // recapping skips the first move but still takes the whole delay.
  function start(entry: MeetingEntry, status: 'transcribing' | 'recapping') {
    const { meeting } = entry
    const startedAt = now()
    meeting.status = status
    meeting.failureReason = null
    meeting.updatedAt = new Date(startedAt).toISOString()
    entry.recappingAt = status === 'transcribing' ? startedAt + recapDelayMs / 2 : null
    entry.readyAt = startedAt + recapDelayMs
    if (entry.recappingAt !== null) changeAt(entry.recappingAt)
    changeAt(entry.readyAt)
  }

  /** Lets a meeting that was just started fail again, at the moment at which it would move on. */
  function failAgain(entry: MeetingEntry) {
    // The same instant as recappingAt. The failure wins because settle looks at failsAt first.
    entry.failsAt = now() + recapDelayMs / 2
    changeAt(entry.failsAt)
  }

  function settle(entry: MeetingEntry): MeetingEntry {
    const { meeting } = entry
    // One reading of the clock serves all the checks below, so they agree on what is due.
    const instant = now()
    const isDue = (due: number | null | undefined): due is number => due != null && instant >= due

    if (meeting.status === 'transcribing' && isDue(entry.failsAt)) {
      meeting.status = 'failed'
      meeting.failureReason = 'transcription_failed'
      // Stamped with the moment the move was due, not with the moment of the read, so the time
      // does not depend on when somebody looked.
      meeting.updatedAt = new Date(entry.failsAt).toISOString()
      // start does not reset failsAt, so one left here would make the next retry fail at once.
      entry.failsAt = entry.readyAt = entry.recappingAt = null
      return entry
    }
    // There is no return after this move, so a late read makes both: with a delay of 4000 and a
    // first look at 5000, the meeting passes recapping, stamped 2000, and is finished with the
    // stamp 4000.
    if (meeting.status === 'transcribing' && isDue(entry.recappingAt)) {
      meeting.status = 'recapping'
      meeting.updatedAt = new Date(entry.recappingAt).toISOString()
    }
    if (
      (meeting.status === 'transcribing' || meeting.status === 'recapping') &&
      isDue(entry.readyAt)
    ) {
      // Two times go along: the due one stamps the records, while the time of the read gives the
      // calendar day the content is written for.
      finish(entry, new Date(entry.readyAt).toISOString(), instant)
    }
    return entry
  }

  function finish(entry: MeetingEntry, readyAt: string, readAt: number) {
    const { meeting } = entry
    // The content is written around the first person; a meeting without people goes on with null.
    const person = state.people.get(meeting.people[0]?.id ?? '') ?? null
    const today = calendarDateInZone(new Date(readAt).toISOString(), zone)
    const content = sampleRecapContent(meeting, person, today)
    // A transcript that exists is kept, so a new recap does not replace it.
    const transcript = entry.transcript ?? sampleTranscript(meeting, content, 'unknown')

    entry.recap = nextRecap(entry.recap, meeting, content, transcript, readyAt)
    entry.followup = draftFollowup(entry.followup?.id ?? newId('fup'), meeting, person, readyAt)
    history.add(entry.recap, 'generated')
    // A count that is missing is taken as 0. Where the two revisions differ, this recap was not
    // made from the latest speakers and the flag stays as it was.
    if ((entry.recappingSpeakerRevision ?? 0) === (entry.speakerRevision ?? 0)) {
      transcript.recapNeedsSpeakerUpdate = false
    }
    entry.transcript = transcript

    meeting.status = 'ready'
    meeting.failureReason = null
    meeting.updatedAt = readyAt
    // With the status now ready and no instant left, later reads do not finish the meeting again.
    entry.readyAt = entry.recappingAt = null
    for (const { id } of meeting.people) {
      frame.addEvent({
        personId: id,
        kind: 'recap_ready',
        occurredAt: readyAt,
        meetingId: meeting.id,
        details: {},
      })
    }
  }

  function nextRecap(
    previous: Recap | null,
    meeting: Meeting,
    content: RecapContent,
    transcript: Transcript,
    readyAt: string,
  ): Recap {
    // Internal recaps are never split by speaker; others are, as long as the user's voice is not
    // known.
    const bySpeaker = !isInternalRecap(content) && !userIsKnown(transcript, meeting.source)
    // A new recap replaces the previous one under the same id and first creation time, and only
    // the version counts up: 1 for the first, 2 for the next.
    return {
      id: previous?.id ?? newId('rcp'),
      meetingId: meeting.id,
      version: (previous?.version ?? 0) + 1,
      author: 'model',
      content: bySpeaker ? promisesByVoice(content) : content,
      ...(bySpeaker && { promisesBySpeaker: true }),
      createdAt: previous?.createdAt ?? readyAt,
      updatedAt: readyAt,
    }
  }

  return {
    start,
    failAgain,
    settle,

    /** Every meeting as it stands now. */
    entries: () => [...state.meetings.values()].map(settle),

    find(meetingId: string): MeetingEntry | null {
      const entry = state.meetings.get(meetingId)
      return entry ? settle(entry) : null
    },

    require(meetingId: string): MeetingEntry {
      const entry = state.meetings.get(meetingId)
      if (!entry) throw problem('not_found', `Meeting ${meetingId} not found`)
      return settle(entry)
    },
  }
}

/** Whether a recap can tell the user's own promises from the others'. */
export function userIsKnown(transcript: Transcript, source: MeetingSource): boolean {
  if (source === 'debrief') return true
  // An attribution that is missing counts as a guess. A transcript without segments, or without a
  // speaker marked as the user, is not enough either.
  const { segments, speakers, speakerAttribution = 'guess' } = transcript
  return (
    segments.length > 0 &&
    speakerAttribution !== 'guess' &&
    Object.values(speakers).some(({ kind }) => kind === 'user')
  )
}

/** While nobody has said which voice is the user's, every promise stands under its speaker. */
export const promisesByVoice = (content: ConversationRecap): ConversationRecap => ({
  ...content,
  myPromises: [],
  theirPromises: [
    ...content.myPromises.map(({ text, dueDate }) => ({ owner: 'Speaker 2', text, dueDate })),
    ...(content.theirPromises ?? []).map((promise) => ({
      ...promise,
      owner: promise.owner ?? 'Speaker 1',
    })),
  ],
})
