import type { MeetingSource } from '@/foundations/api/meetingRecords'
import { formatLength } from '@/foundations/time/lengths'

// A newer backend may send words that this build does not know yet, so each table has an answer for them.

const STATUS_WORDS: Readonly<Record<string, string>> = {
  awaiting_upload: 'upload pending',
  transcribing: 'transcribing',
  recapping: 'writing recap',
  ready: 'recap ready',
  failed: 'recap failed',
}
export const meetingStatusWords = (status: string): string => STATUS_WORDS[status] ?? 'in progress'

const SOURCE_LABELS: Readonly<Record<string, string>> = {
  in_person: 'In person',
  web_recorder: 'Call',
  debrief: 'Debrief',
  import: 'Imported call',
}
export const meetingSourceLabel = (source: string | null | undefined): string =>
  SOURCE_LABELS[source ?? ''] ?? 'Meeting'

export const MEETING_ICONS = {
  in_person: 'person.2.fill',
  web_recorder: 'laptopcomputer',
  debrief: 'waveform',
  import: 'icloud.and.arrow.up',
} as const satisfies Record<MeetingSource, string>

const CHANNEL_LABELS: Readonly<Record<string, string>> = {
  email: 'Sent by email',
  whatsapp: 'Sent on WhatsApp',
}
export const channelLabel = (channel: string | null | undefined): string =>
  CHANNEL_LABELS[channel ?? ''] ?? 'Follow-up sent'

export const formatMeetingDuration = (seconds: number | null): string | null =>
  seconds === null ? null : formatLength(seconds)
