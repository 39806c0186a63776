import { E164_PATTERN } from './cardFields'
import { LINKEDIN_DOMAIN } from './publicAddresses'

const PROFILE_LINK = /^(?:https?:\/\/)?(?:(?!xn--)[a-z0-9-]+\.)*linkedin\.com\/in\/([^/?#\s]*)/i
const PLAIN_USERNAME = /^[^\s/?#\\@:.<>"]+$/
const SCHEME = /^[a-z][a-z0-9+.-]*:\/\//i
const SCHEME_AND_HOST = /^[a-z][a-z0-9+.-]*:\/\/[^/?#]*/i
const HOST_LIKE = /^[^\s/?#]*\.[^\s/?#]/

const PHONE_FORMAT = 'Start with + and the country code, e.g. +60 12 345 6789.'
// People write +44 (0)20 for a zero that is dialled only at home. Italian numbers keep theirs.
const ZERO_DIALLED_AT_HOME = /^((?:\+|00)\s*(?!39|378)\d{1,3}[\s.-]*)\(\s*0\s*\)/

export type PhoneCheck = { ok: true; value: string | null } | { ok: false; message: string }

/** A typed phone number as "+" and digits; null for an empty box. */
export function normalizePhone(text: string): PhoneCheck {
  const typed = text.trim()
  if (typed === '') return { ok: true, value: null }
  if (!/^\+?[\d\s\-.()]*$/.test(typed)) {
    return { ok: false, message: `Use digits only. ${PHONE_FORMAT}` }
  }
  const digits = typed.replace(ZERO_DIALLED_AT_HOME, '$1').replace(/\D/g, '')
  if (!typed.startsWith('+') && !digits.startsWith('00')) {
    return { ok: false, message: PHONE_FORMAT }
  }
  const value = `+${typed.startsWith('+') ? digits : digits.slice(2)}`
  return E164_PATTERN.test(value)
    ? { ok: true, value }
    : {
        ok: false,
        message: 'Check the number: + then the country code, 7 to 15 digits in all.',
      }
}

/** What the LinkedIn box shows: the bare username where there is one, else the address as it is. */
export function linkedinBoxText(stored: string): string {
  const text = stored.trim()
  const username = PROFILE_LINK.exec(text)?.[1]
  if (username !== undefined) {
    return username === '' || PLAIN_USERNAME.test(username) ? username : text
  }
  return text.startsWith('@') ? text.slice(1) : stored
}

/** Fixed text before a bare username; none once an address is pasted. */
export const linkedinBoxPrefix = (boxText: string): string | null =>
  /[/:.]/.test(boxText) ? null : `${LINKEDIN_DOMAIN}/in/`

/** The profile address that a username, a handle with @ or a pasted link stands for. */
export function linkedinFromBox(boxText: string): string {
  const entry = linkedinBoxText(boxText).trim()
  // An address typed by hand has become a username before its end arrives.
  const username = entry.replace(/\/?(\?.*)?$/, '')
  return PLAIN_USERNAME.test(username)
    ? `https://www.${LINKEDIN_DOMAIN}/in/${username}`
    : normalizeUrl(entry, 'linkedin')
}

export const websiteBoxText = (stored: string): string => stored.replace(/^\s*https:\/\//i, '')

export const websiteBoxPrefix = (boxText: string): string | null =>
  SCHEME.test(boxText.trimStart()) ? null : 'https://'

/** A typed web address with its scheme, and with the host in lower case. */
export function normalizeUrl(text: string, kind: 'website' | 'linkedin'): string {
  const typed = text.trim()
  const address = !SCHEME.test(typed) && HOST_LIKE.test(typed) ? `https://${typed}` : typed
  const url = address.replace(SCHEME_AND_HOST, (start) => start.toLowerCase())
  return kind === 'linkedin' ? url.replace(/^http:/, 'https:') : url
}
