/*
 * Turns the state of the recordings waiting on this phone into English for the screen: a line for
 * one recording, a title for the whole state, and a sentence about those that cannot be read.
 */
import type { MeetingSource } from '@/foundations/api/meetingRecords'
import { relativeDay } from '@/foundations/time/calendarDates'
import { formatLength } from '@/foundations/time/lengths'

import type { LocalRecording } from '../store/recordingStore'
import { formatBytes } from './importRules'
import type { PendingRecordingsState } from './usePendingRecordings'

export const PENDING_SOURCE_WORDS: Record<MeetingSource, string> = {
  in_person: 'Recording',
  web_recorder: 'Browser recording',
  debrief: 'Debrief',
  import: 'Imported file',
}

/** A waiting recording in one line, such as "Recording with Lena · today · 25 min · 12 MB". */
export function describePending(recording: LocalRecording, now: Date = new Date()): string {
  const { meeting, personName, durationSec, byteSize } = recording
  const what = PENDING_SOURCE_WORDS[meeting.source]
  // A length of 0 is left out just like null, with its separator.
  return [
    personName ? `${what} with ${personName}` : what,
    relativeDay(new Date(meeting.startedAt), now),
    ...(durationSec ? [formatLength(durationSec)] : []),
    formatBytes(byteSize),
  ].join(' · ')
}

/** null when there is nothing to tell. */
export function pendingTitle(state: PendingRecordingsState): string | null {
  if (state.status === 'loading') return null
  if (state.status === 'error') return 'Could not check for recordings waiting to upload'
  // Damaged recordings are told of only when none waits: 2 waiting and 1 damaged give "2
  // recordings waiting to upload".
  const waiting = state.recordings.length
  if (waiting > 0) {
    return waiting === 1
      ? '1 recording waiting to upload'
      : `${waiting} recordings waiting to upload`
  }
  const damaged = state.problems.length
  if (damaged === 0) return null
  return damaged === 1
    ? '1 saved recording could not be read'
    : `${damaged} saved recordings could not be read`
}

/**
 * Expects at least 1: unlike `pendingTitle` it has no silent answer for 0, which would read "0
 * saved recordings could not be read."
 */
export const damagedLine = (damaged: number): string =>
  damaged === 1
    ? 'One saved recording could not be read.'
    : `${damaged} saved recordings could not be read.`
