import type { MeetingSource } from '@/foundations/api/meetingRecords'

/** A take that is being recorded. */
export type RawTakeNote = {
  uri: string
  startedAt: string
  /** The source of the meeting that it becomes if the app dies before it is saved. */
  capture: MeetingSource
  contentType: string
  /** With its leading dot. */
  extension: string
  calendarEventId?: string
}
