import type { Person } from '@/foundations/api/meetingRecords'
import { E164_PATTERN, isValidLinkedInUrl } from '@/foundations/limits/cardFields'
import { WHATSAPP_CHAT_HOST } from '@/foundations/limits/publicAddresses'

export type ContactKind = 'email' | 'whatsapp' | 'call' | 'linkedin'

/** One way to reach a person: a link, or the reason why there is none. */
export type ContactAction = {
  kind: ContactKind
  label: string
  accessibilityLabel: string
  /** What is copied when the link does not open. */
  copyValue: string
} & ({ url: string; problem: null } | { url: null; problem: string })

type Reachable = Pick<Person, 'displayName'> &
  Partial<Pick<Person, 'email' | 'phone' | 'linkedinUrl'>>

export const contactActions = (person: Reachable): ContactAction[] => [
  ...emailActions(person),
  ...phoneActions(person),
  ...linkedInActions(person),
]

function emailActions({ displayName, email }: Reachable): ContactAction[] {
  const address = email?.trim()
  if (!address) return []
  return [
    {
      kind: 'email',
      label: 'Email',
      accessibilityLabel: `Email ${displayName}`,
      copyValue: address,
      url: buildMailtoUrl({ to: address }),
      problem: null,
    },
  ]
}

function phoneActions({ displayName, phone }: Reachable): ContactAction[] {
  const number = phone?.trim()
  if (!number) return []
  const digits = whatsAppDigits(number)
  const opens = (url: string | null) =>
    digits && url
      ? { copyValue: `+${digits}`, url, problem: null }
      : {
          copyValue: number,
          url: null,
          problem: `The saved number ${number} is not in international format (for example +60123456789).`,
        }
  return [
    {
      kind: 'whatsapp',
      label: 'WhatsApp',
      accessibilityLabel: `WhatsApp ${displayName}`,
      ...opens(buildWhatsAppUrl({ to: number })),
    },
    {
      kind: 'call',
      label: 'Call',
      accessibilityLabel: `Call ${displayName}`,
      ...opens(buildTelUrl(number)),
    },
  ]
}

function linkedInActions({ displayName, linkedinUrl }: Reachable): ContactAction[] {
  const profile = linkedinUrl?.trim()
  if (!profile) return []
  return [
    {
      kind: 'linkedin',
      label: 'LinkedIn',
      accessibilityLabel: `Open ${displayName} on LinkedIn`,
      copyValue: profile,
      ...(isLinkedInAddress(profile)
        ? { url: profile, problem: null }
        : { url: null, problem: 'The saved LinkedIn link is not a web address.' }),
    },
  ]
}

/**
 * A stranger may have typed the address on a public page, so the button leads nowhere else. Scheme
 * and host may be in capitals, and old addresses begin with "http".
 */
const isLinkedInAddress = (text: string): boolean =>
  isValidLinkedInUrl(
    text.replace(/^[^/]*\/\/[^/?#]*/, (origin) => origin.toLowerCase()).replace(/^http:/, 'https:'),
  )

const SEPARATORS = /[\s\-().]/g

/** The digits of an international number, without its "+"; null for any other text. */
export function whatsAppDigits(phone: string | null | undefined): string | null {
  const number = (phone ?? '').replace(SEPARATORS, '')
  return E164_PATTERN.test(number) ? number.slice(1) : null
}

export function buildTelUrl(phone: string | null | undefined): string | null {
  const digits = whatsAppDigits(phone)
  return digits && `tel:+${digits}`
}

/** Without a usable number WhatsApp asks whom to write to. */
export function buildWhatsAppUrl({ to, text }: { to?: string | null; text?: string }): string {
  const chat = `https://${WHATSAPP_CHAT_HOST}/${whatsAppDigits(to) ?? ''}`
  return text ? `${chat}?text=${encoded(text)}` : chat
}

export type MailParts = { to?: string | null; subject?: string; body?: string }

export function buildMailtoUrl({ to, subject, body }: MailParts): string {
  const address = encoded(to?.trim() ?? '').replaceAll('%40', '@')
  const query = [subject && `subject=${encoded(subject)}`, body && `body=${encoded(body)}`]
    .filter(Boolean)
    .join('&')
  return `mailto:${address}${query && `?${query}`}`
}

/** Half a character, as a text cut by length can end in, cannot be encoded. */
export const toWellFormed = (text: string): string => text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD')

const encoded = (text: string): string => encodeURIComponent(toWellFormed(text))
