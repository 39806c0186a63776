const MIB = 1024 * 1024

export const RECORDING_LIMITS = {
  maxBytes: 500 * MIB,
  maxDurationSec: 6 * 60 * 60,
  debriefMaxBytes: 50 * MIB,
  debriefMaxDurationSec: 5 * 60,
} as const

export const LOGO_UPLOAD_LIMITS = {
  maxBytes: 2 * MIB,
  gifMaxBytes: 5 * MIB,
  /** The longer edge of a GIF. */
  gifMaxEdgePx: 2048,
} as const

export const RECORDING_CONTENT_TYPES = [
  'audio/webm',
  'video/webm',
  'audio/mp4',
  'audio/x-m4a',
  'audio/mpeg',
  'audio/wav',
  'audio/aac',
  'video/mp4',
  'video/quicktime',
] as const

export type RecordingContentType = (typeof RECORDING_CONTENT_TYPES)[number]

/** Lengths count UTF-16 code units, as `length` does. */
export const CARD_LIMITS = {
  displayNameMax: 100,
  headlineMax: 120,
  companyMax: 120,
  roleMax: 120,
  emailMax: 254,
  urlMax: 2048,
  handleMin: 3,
  handleMax: 30,
  callNameMax: 40,
} as const

/** The part of an e-mail address before the at sign. */
export const EMAIL_LOCAL_PART_MAX = 64
