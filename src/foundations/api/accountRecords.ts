/** An ISO-8601 text with an offset, such as "2026-11-20T09:30:00.000Z". */
export type Instant = string
/** A day on the calendar, "YYYY-MM-DD". */
export type CalendarDate = string

/** One page of a long list. It may hold fewer rows than asked for: go on while there is a `nextCursor`. */
export type Page<Item> = { items: Item[]; nextCursor: string | null }

/** What a refusal of the backend carries. Read it through `apiErrorFromThrown`, which trusts none of it. */
export type BackendErrorData = {
  code: string
  message: string
  errorName: string
  retryAfterMs?: number
  details?: { path: string; reason: string }[]
}

export type OutputLanguage = 'meeting' | 'english' | 'chinese'
export type OutputLanguages = { recap: OutputLanguage; drafts: OutputLanguage }

export type LegacyAiConsent = { grantedAt: Instant; version: string }

export type User = {
  id: string
  email: string
  displayName: string
  /** IANA zone name. */
  timezone: string
  locale: string
  audioRetentionDays: number
  /** Absent until the user first chooses, which counts as "meeting" for both. */
  outputLanguage?: OutputLanguages
  /** The older view of the consent; read `aiProcessing` of `Me` instead. */
  aiProcessingConsent: LegacyAiConsent | null
  createdAt: Instant
}

export type AiProcessing = {
  /** The disclosure version that the user allowed. */
  version: string | null
  grantedAt: Instant | null
  allowed: boolean
  covers: { nameHints: boolean; anthropic: boolean; relationshipMemory: boolean }
  newerAvailable: boolean
  latestVersion: string
}

export type CardSummary = { handle: string; url: string; isPublished: boolean }

export type Me = {
  activeIdentityId: string
  user: User
  card: CardSummary | null
  aiProcessing: AiProcessing
}

export type IdentityKind = 'personal' | 'business'

export type Identity = {
  id: string
  label: string
  kind: IdentityKind
  company: string | null
  logoUrl: string | null
  /** Set beside `logoUrl` when the logo moves. */
  logoAnimatedUrl: string | null
  isDefault: boolean
  archivedAt: Instant | null
  createdAt: Instant
  updatedAt: Instant
}

/** What a card says about its owner, apart from the name. */
export type CardContactFields = {
  callName: string | null
  headline: string | null
  company: string | null
  role: string | null
  email: string | null
  phone: string | null
  whatsapp: string | null
  linkedinUrl: string | null
  websiteUrl: string | null
}

export type Card = CardContactFields & {
  id: string
  identityId: string
  handle: string
  url: string
  displayName: string
  /** "#rrggbb" in lower case. */
  brandColor: string | null
  isPublished: boolean
  createdAt: Instant
  updatedAt: Instant
}

export type CardInput = Partial<CardContactFields> & {
  identityId?: string
  handle: string
  displayName: string
  brandColor?: string | null
  isPublished: boolean
}

export type PublicCard = CardContactFields & {
  handle: string
  logoUrl: string | null
  logoAnimatedUrl: string | null
  displayName: string
  brandColor: string | null
  vcardUrl: string
}

export type WebsiteLogoCandidate = {
  id: string
  source: 'apple-touch-icon' | 'img' | 'og:image'
  width: number
  height: number
  contentType: string
  animated: boolean
  bytes: number
  /** A still image, also for an animated logo. */
  previewDataUrl: string
  expiresAt: Instant
}

export type WebsiteLogo = {
  id: string
  contentType: string
  animated: boolean
  width: number
  height: number
  bytes: number
  /** The whole image. */
  dataUrl: string
}

/** Leave to send one file to storage. The address is signed: whoever has it can write there, so never log it. */
export type UploadTicket = {
  method: 'PUT'
  url: string
  headers: Record<string, string>
  expiresAt: Instant
}

export type CalendarProvider = 'google' | 'microsoft'
export type Calendar = { id: string; name: string; primary: boolean; sync: boolean }

export type CalendarAccount = {
  id: string
  provider: CalendarProvider
  email: string
  status: 'connected' | 'needs_reconnect'
  lastSyncedAt: Instant
  calendars: Calendar[]
}

export type CalendarConnections = {
  providers: Record<CalendarProvider, boolean>
  accounts: CalendarAccount[]
}

export type CalendarAttendee = {
  name: string | null
  email: string
  /** The user's own person with that address. */
  person: { id: string; displayName: string; company: string | null } | null
}

export type CalendarEvent = {
  id: string
  provider: string
  calendarName: string
  title: string | null
  startsAt: Instant
  endsAt: Instant
  allDay: boolean
  joinUrl: string | null
  location: string | null
  attendees: CalendarAttendee[]
  /** How many attendees the list leaves out. */
  moreAttendees: number
  meetingId: string | null
}

export type LinkedMac = {
  id: string
  name: string
  platform: 'macos'
  linkedAt: Instant
  lastUsedAt: Instant | null
  /** Absent for a Mac without a signed-in session of its own. */
  capabilities?: { webSession: boolean }
}

export type MacLinkRequest = {
  /** Two groups of four letters joined by "-". */
  userCode: string
  deviceName: string
  platform: 'macos'
  requestedAt: Instant
  expiresAt: Instant
}

export type SignInNotice = { deviceId: string; name: string; signedInAt: Instant }

export type AccountJob = {
  id: string
  kind: 'export' | 'deletion'
  status: 'queued' | 'running' | 'completed' | 'failed'
  createdAt: Instant
  updatedAt: Instant
  completedAt: Instant | null
  download: { url: string; expiresAt: Instant } | null
}

export type AppVersion = { ios: { latest: string | null; minimum: string | null } }
