import type { EmailDraft, HandoffChannel, WhatsAppDraft } from '@/foundations/api/meetingRecords'

/** One channel of a follow-up or keep-warm note, as a draft card shows it. */
export type DraftChannelState = {
  draft: EmailDraft | WhatsAppDraft | null
  /** Why there is no draft, when that needs saying. */
  missing: string | null
  /** Its app is being opened, or what came of it is being noted. */
  opening: boolean
  /** When it was sent, as a day word; empty when the day cannot be read, null while not sent. */
  sentDay: string | null
  /** Copied because its app could not be opened. */
  copied: boolean
  /** Set when the draft opened and Orvo could not make a note of that. */
  unmarkedError: string | null
  /** Opens the draft in its app. Call it in the press itself: browsers allow no later moment. */
  send: () => void
  markSent: () => void
}

export type DraftCardProps = {
  channel: HandoffChannel
  state: DraftChannelState
  /** A draft is on its way out; no other may follow yet. */
  busy: boolean
  /** The draft is for one's own team. */
  team?: boolean
  compact?: boolean
  /** Of a compact card, whose owner remembers it. */
  expanded?: boolean
  onToggleExpanded?: () => void
}
