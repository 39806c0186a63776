import type { EmailDraft, HandoffChannel, WhatsAppDraft } from '@/foundations/api/meetingRecords'
import { WHATSAPP_API_HOST, WHATSAPP_CHAT_HOST } from '@/foundations/limits/publicAddresses'
import { captureMessage } from '@/foundations/reporting/reporting'
import { buildMailtoUrl, buildWhatsAppUrl, whatsAppDigits } from '@/ui/handoff/contactActions'

/** A keep-warm note's drafts, or a whole follow-up. */
export type Drafts = { email?: EmailDraft | null; whatsapp?: WhatsAppDraft | null }

/** `source` tells whether the link came with the draft or was built here. */
export type HandoffLink = { url: string; source: 'server' | 'local' }

/** The link that opens a draft in its app; null when there is no such draft. */
export function handoffUrl(
  channel: HandoffChannel,
  { email, whatsapp }: Drafts,
): HandoffLink | null {
  if (channel === 'email') return email ? mailLink(email) : null
  return whatsapp ? whatsAppLink(whatsapp) : null
}

function mailLink({ to, subject, body, mailtoUrl }: EmailDraft): HandoffLink {
  if (/^mailto:/i.test(mailtoUrl ?? '')) return { url: mailtoUrl, source: 'server' }
  if (mailtoUrl) reportForeignLink('email draft link is not a mailto: link', 'email_not_mailto')
  return { url: buildMailtoUrl({ to, subject, body }), source: 'local' }
}

const WHATSAPP_STARTS = [
  `https://${WHATSAPP_CHAT_HOST}/`,
  `https://${WHATSAPP_API_HOST}/`,
  'whatsapp://',
]

function whatsAppLink({ to, text, url }: WhatsAppDraft): HandoffLink {
  const start = (url ?? '').toLowerCase()
  if (WHATSAPP_STARTS.some((known) => start.startsWith(known))) return { url, source: 'server' }
  if (url) reportForeignLink('WhatsApp draft link is not a WhatsApp link', 'whatsapp_not_wa')
  if (to && !whatsAppDigits(to)) {
    console.warn('[recap] WhatsApp draft number is not E.164; opening the chat picker instead')
  }
  return { url: buildWhatsAppUrl({ to, text }), source: 'local' }
}

/** A draft may only ever open the app that it is for. */
function reportForeignLink(what: string, reason: string) {
  console.warn(`[recap] the ${what}; building it on the phone`)
  captureMessage('recap.draft_link', { tags: { reason } })
}

/** The draft as it stands, for the clipboard, when its app cannot be opened. */
export function draftText(channel: HandoffChannel, { email, whatsapp }: Drafts): string | null {
  if (channel === 'whatsapp') return whatsapp?.text ?? null
  return email ? `${email.subject}\n\n${email.body}` : null
}

/** What a draft's copy button gives: tidied, and with the subject named. */
export function draftCopyText(channel: HandoffChannel, draft: EmailDraft | WhatsAppDraft): string {
  if (channel === 'email' && 'subject' in draft) {
    return `Subject: ${draft.subject.trim()}\n\n${draft.body.trim()}`
  }
  return 'text' in draft ? draft.text.trim() : ''
}
