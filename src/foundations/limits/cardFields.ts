import { CONTRACT_EMAIL_PATTERN } from '@/contracts/values/addresses'
import { E164Phone } from '@/contracts/values/phone'
import { cleanText } from '@/contracts/values/text'

import { CARD_LIMITS, EMAIL_LOCAL_PART_MAX } from './limits'

export const HANDLE_INPUT_PATTERN = /^(?!.*--)[A-Za-z0-9][A-Za-z0-9-]{1,28}[A-Za-z0-9]$/
export const E164_PATTERN = E164Phone.pattern
export { CONTRACT_EMAIL_PATTERN }
export const LINKEDIN_URL_PATTERN = /^https:\/\/(?:[A-Za-z0-9-]+\.)*linkedin\.com(?:[/?#].*)?$/

/** Words that the public site needs for itself, or that would mislead as somebody's handle. */
export const RESERVED_HANDLES: readonly string[] = [
  'admin',
  'api',
  'app',
  'apps',
  'assets',
  'auth',
  'c',
  'card',
  'cards',
  'help',
  'login',
  'logout',
  'me',
  'null',
  'orvo',
  'privacy',
  'public',
  'root',
  'settings',
  'sign-in',
  'sign-up',
  'signin',
  'signup',
  'static',
  'status',
  'support',
  'terms',
  'undefined',
  'v1',
  'v2',
  'webhook',
  'webhooks',
  'www',
]

const WEB_ADDRESS = /^(https?):\/\/([^/?#\s@:]+)(?::(\d{1,5}))?(?:[/?#]\S*)?$/i
const HOST_LABEL = /^[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?$/
const PUNYCODE_LABEL = /^xn--/i
const NUMERIC_LAST_LABEL = /^(?:\d+|0x[0-9a-f]*)$/i
const IPV4_OCTET = /^(?:25[0-5]|2[0-4]\d|1\d\d|[1-9]?\d)$/
const EMAIL_LOCAL_PART = /^[^\s@"(),:;<>[\\\]]+$/

export const isReservedHandle = (text: string): boolean =>
  RESERVED_HANDLES.includes(text.trim().toLowerCase())

export const isValidWebsiteUrl = (text: string): boolean => readWebAddress(text) !== null

export function isValidLinkedInUrl(text: string): boolean {
  const address = readWebAddress(text)
  return address?.scheme === 'https' && LINKEDIN_URL_PATTERN.test(text)
}

/** Punycode can dress one site up as another, so such addresses get a message of their own. */
export function hasPunycodeHost(text: string): boolean {
  const host = WEB_ADDRESS.exec(text.trim())?.[2] ?? ''
  return host.split('.').some((label) => PUNYCODE_LABEL.test(label))
}

export function isValidEmail(text: string): boolean {
  if (text.length < 1 || text.length > CARD_LIMITS.emailMax) return false
  const [localPart = '', domain = '', ...more] = text.toLowerCase().split('@')
  if (more.length > 0) return false
  if (localPart.length > EMAIL_LOCAL_PART_MAX || !EMAIL_LOCAL_PART.test(localPart)) return false
  const labels = domain.split('.')
  if (labels.length < 2 || !labels.every((label) => HOST_LABEL.test(label))) return false
  return CONTRACT_EMAIL_PATTERN.test(text)
}

/** Pasted text on one line: line breaks and tabs become a space, invisible characters go. */
export const cleanSingleLine = (text: string): string => cleanText(text, true)

function readWebAddress(text: string): { scheme: string; host: string } | null {
  if (text.length > CARD_LIMITS.urlMax) return null
  const [, scheme, host, port] = WEB_ADDRESS.exec(text) ?? []
  if (!scheme || !host) return null

  const labels = host.split('.')
  if (labels.length < 2) return null
  if (!labels.every((label) => HOST_LABEL.test(label) && !PUNYCODE_LABEL.test(label))) return null
  // Browsers read a host that ends in a number as an IPv4 address, whatever stands before it.
  const isNumeric = NUMERIC_LAST_LABEL.test(labels.at(-1)!)
  if (isNumeric && !(labels.length === 4 && labels.every((label) => IPV4_OCTET.test(label)))) {
    return null
  }
  if (port && Number(port) > 65_535) return null
  return { scheme: scheme.toLowerCase(), host: host.toLowerCase() }
}
