import { failField, ok, type Result } from '../results'

export const MEETING_SOURCES = ['in_person', 'web_recorder', 'import', 'debrief'] as const
export const FOLLOWUP_CHANNELS = ['email', 'whatsapp'] as const
export const REACH_OUT_CHANNELS = ['email', 'whatsapp', 'phone'] as const
export const OUTPUT_LANGUAGE_CHOICES = ['meeting', 'english', 'chinese'] as const
export const STORAGE_PROVIDERS = ['s3'] as const
export const STORAGE_DELETION_REASONS = [
  'record_deleted',
  'account_deleted',
  'retention',
  'upload_expired',
  'export_expired',
  'logo_replaced',
] as const
export const IDEMPOTENCY_STATES = ['in_progress', 'completed'] as const
export const WEBHOOK_PROVIDERS = ['clerk', 'elevenlabs', 'sentry'] as const

export type SourceOfMeeting = (typeof MEETING_SOURCES)[number]
export type ReachOutChannel = (typeof REACH_OUT_CHANNELS)[number]
export type OutputLanguage = (typeof OUTPUT_LANGUAGE_CHOICES)[number]

export function parseEnum<const Value extends string>(
  values: readonly Value[],
  raw: string,
  path: string,
): Result<Value> {
  const value = values.find((candidate) => candidate === raw)
  return value === undefined ? failField(path, `must be one of ${values.join(', ')}`) : ok(value)
}

export const MeetingSource = {
  parse: (raw: string, path = 'source') => parseEnum(MEETING_SOURCES, raw, path),
  isDebrief: (source: SourceOfMeeting) => source === 'debrief',
}

export const FollowupChannel = {
  parse: (raw: string, path = 'channel') => parseEnum(FOLLOWUP_CHANNELS, raw, path),
}

export const OutputLanguageChoice = {
  parse: (raw: string, path = 'language') => parseEnum(OUTPUT_LANGUAGE_CHOICES, raw, path),
}
