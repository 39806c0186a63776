import type { PublicCard } from '@/foundations/api/accountRecords'
import { HANDLE_INPUT_PATTERN } from '@/foundations/limits/cardFields'
import { LINKEDIN_DOMAIN, WHATSAPP_CHAT_HOST } from '@/foundations/limits/publicAddresses'

import type { PersonPrefill } from '../picker/addPersonFlow'
import { isVCard, partsOf, readVCard, unescaped, type VCard } from './vcard'

export type ScanResult =
  | { kind: 'vcard' | 'linkedin' | 'whatsapp' | 'text'; prefill: PersonPrefill }
  /** A card of Orvo's own, to be looked up by its handle. */
  | { kind: 'orvo'; prefill: PersonPrefill; needsLookup: { handle: string } }
  | { kind: 'refused'; prefill: PersonPrefill; message: string }

const LONGEST_NOTE = 499

/** What a scanned code says about a person. */
export function parseScan(code: string, { orvoOrigin }: { orvoOrigin: string }): ScanResult {
  const text = code.trim()
  if (isVCard(text)) return { kind: 'vcard', prefill: vCardPrefill(readVCard(text)) }
  const address = readWebAddress(text)
  const known =
    address && (orvoCard(address, orvoOrigin) ?? linkedInProfile(address) ?? whatsAppChat(address))
  if (known) return known
  return text && text.length <= LONGEST_NOTE
    ? { kind: 'text', prefill: { notes: `Scanned: ${text}` } }
    : { kind: 'refused', prefill: {}, message: 'That code is not a contact.' }
}

/** A card found by its handle, as the form takes it. */
export function publicCardPrefill(card: PublicCard): PersonPrefill {
  const { displayName, company, role, email, phone, linkedinUrl, whatsapp, websiteUrl } = card
  return given({
    displayName,
    company,
    role,
    email,
    phone,
    linkedinUrl,
    notes: [whatsapp && `WhatsApp: ${whatsapp}`, websiteUrl && websiteNote(websiteUrl)]
      .filter(Boolean)
      .join('\n'),
  })
}

const websiteNote = (address: string) => `Website: ${address}`

/** Only what there is, so that the rest of the form keeps what was typed. */
const given = (details: Record<keyof PersonPrefill, string | null | undefined>): PersonPrefill =>
  Object.fromEntries(Object.entries(details).filter(([, text]) => text))

const WITHOUT_SCHEME = new RegExp(
  `^(?:[a-z0-9-]+\\.)*(?:${[LINKEDIN_DOMAIN, WHATSAPP_CHAT_HOST].join('|').replaceAll('.', '\\.')})(?:/|$)`,
  'i',
)
// Phones and browsers disagree on how other letters are spelled in a host.
const ASCII_HOST = /^https?:\/\/[\x21-\x7e]+?(?:[/?#]|$)/i

function readWebAddress(text: string): URL | null {
  const written = WITHOUT_SCHEME.test(text) ? `https://${text}` : text
  if (!ASCII_HOST.test(written)) return null
  try {
    const address = new URL(written)
    return address.username || address.password ? null : address
  } catch {
    return null
  }
}

/** The part after the folder, when the path has no others. */
const onlyPartIn = (folder: string, { pathname }: URL): string | undefined =>
  new RegExp(`^/${folder}/([^/]+)/?$`).exec(pathname)?.[1]

function orvoCard(address: URL, orvoOrigin: string): ScanResult | null {
  const handle = onlyPartIn('c', address)
  if (address.origin !== readWebAddress(orvoOrigin)?.origin) return null
  if (!handle || !HANDLE_INPUT_PATTERN.test(handle)) return null
  return { kind: 'orvo', prefill: {}, needsLookup: { handle: handle.toLowerCase() } }
}

const isOnLinkedIn = ({ hostname }: URL): boolean =>
  hostname === LINKEDIN_DOMAIN || hostname.endsWith(`.${LINKEDIN_DOMAIN}`)

function linkedInProfile(address: URL): ScanResult | null {
  const slug = isOnLinkedIn(address) && onlyPartIn('in', address)
  if (!slug) return null
  const linkedinUrl = `https://www.${LINKEDIN_DOMAIN}/in/${slug}`
  return { kind: 'linkedin', prefill: { ...named(nameFromSlug(slug)), linkedinUrl } }
}

function whatsAppChat(address: URL): ScanResult | null {
  if (address.hostname !== WHATSAPP_CHAT_HOST) return null
  const digits = /^\/(\d+)\/?$/.exec(address.pathname)?.[1]
  if (digits) return { kind: 'whatsapp', prefill: { phone: `+${digits}` } }
  // Behind such a code only WhatsApp itself finds the number.
  return onlyPartIn('qr', address)
    ? { kind: 'whatsapp', prefill: { notes: `WhatsApp: ${address.href}` } }
    : null
}

const named = (displayName: string): PersonPrefill => (displayName ? { displayName } : {})

/** "jane-doe-4a1b2c3d" is Jane Doe; the end only keeps her apart from other Janes. */
function nameFromSlug(slug: string): string {
  const words = decoded(slug).split('-').filter(Boolean)
  while (words.length > 0 && isNoise(words.at(-1)!)) words.pop()
  return words
    .map(([first = '', ...rest]) => first.toUpperCase() + rest.join('').toLowerCase())
    .join(' ')
}

const isNoise = (word: string): boolean =>
  /^\d+$/.test(word) || /^(?=.*\d)[a-z0-9]{5,}$/i.test(word) || /^[0-9a-f]{8,}$/i.test(word)

function decoded(slug: string): string {
  try {
    return decodeURIComponent(slug)
  } catch {
    return slug
  }
}

function vCardPrefill(card: VCard): PersonPrefill {
  const first = (name: string) => card.get(name)?.[0] ?? ''
  const withoutScheme = (name: string, scheme: RegExp) => unescaped(first(name)).replace(scheme, '')
  const { linkedinUrl, notes } = addressesOf(card)
  return given({
    displayName: unescaped(first('FN')) || structuredName(first('N')),
    company: partsOf(first('ORG')).filter(Boolean).join(' '),
    role: unescaped(first('TITLE')),
    email: withoutScheme('EMAIL', /^mailto:/i),
    phone: withoutScheme('TEL', /^tel:/i),
    linkedinUrl,
    notes,
  })
}

function structuredName(value: string): string {
  const [family, givenName, additional, prefix, suffix] = partsOf(value)
  return [prefix, givenName, additional, family, suffix].filter(Boolean).join(' ')
}

function addressesOf(card: VCard): Pick<PersonPrefill, 'linkedinUrl' | 'notes'> {
  let linkedinUrl: string | undefined
  const websites: string[] = []
  for (const value of (card.get('URL') ?? []).map(unescaped).filter(Boolean)) {
    const address = readWebAddress(value)
    if (!address || !isOnLinkedIn(address)) websites.push(websiteNote(value))
    else
      linkedinUrl ??= `https://${address.host}${address.pathname}${address.search}${address.hash}`
  }
  return { linkedinUrl, notes: websites.join('\n') }
}
