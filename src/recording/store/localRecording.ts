import type { MeetingKind, MeetingSource } from '@/foundations/api/meetingRecords'

import { LocalRecordingError } from './recordingErrors'

/** What the backend needs to make the meeting of a recording. */
export type MeetingDraft = {
  source: MeetingSource
  kind?: MeetingKind
  identityId?: string
  personId: string | null
  context: string | null
  calendarEventId?: string
  startedAt: string
  /** The other side agreed to being recorded. */
  consentRecorded: boolean
}

/** How far the upload has come. */
export type RecordingProgress = {
  meetingId: string | null
  /** The backend's recording that the current ticket belongs to. */
  recordingId: string | null
  /** The sound has reached the current ticket. */
  fileUploaded: boolean
  /** Whom the meeting was prepared with. */
  personId?: string | null
}

/** A recording that waits on this device until the backend holds it. */
export type LocalRecording = {
  version: 3
  id: string
  fileName: string
  /** The name that an import had, else `fileName`. */
  uploadName: string
  contentType: string
  byteSize: number
  durationSec: number | null
  savedAt: string
  meeting: MeetingDraft
  personName: string | null
  /** Made once, so that a call that is sent again is recognised. */
  idempotency: { prepare: string; complete: string }
  progress: RecordingProgress
}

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

/** Reads the details of a recording. Only what an upload cannot do without is tested. */
export function parseMeta(text: string, fileName: string): LocalRecording {
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch (cause) {
    throw new LocalRecordingError('corrupt_metadata', `${fileName} is not valid JSON`, cause)
  }
  if (!isLocalRecording(value)) {
    throw new LocalRecordingError('corrupt_metadata', `${fileName} is not a version 3 recording`)
  }
  return value
}

function isLocalRecording(value: unknown): value is LocalRecording {
  const record = fieldsOf(value)
  const keys = fieldsOf(record?.idempotency)
  return (
    record?.version === 3 &&
    typeof record.id === 'string' &&
    typeof record.fileName === 'string' &&
    typeof record.byteSize === 'number' &&
    fieldsOf(record.meeting) !== null &&
    fieldsOf(record.progress) !== null &&
    typeof keys?.prepare === 'string' &&
    typeof keys.complete === 'string'
  )
}

const fieldsOf = (value: unknown) =>
  typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : null
