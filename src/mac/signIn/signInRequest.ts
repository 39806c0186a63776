import { macScheme } from '@/foundations/settings/env'
import { openLink } from '@/platform/links/links'
import { errorNameOnly } from '@/ui/handoff/errorNameOnly'

/** The challenge of a 32-byte secret: its last character has two unused bits, which are zero. */
export const PKCE_CHALLENGE_PATTERN = /^[\w-]{42}[AEIMQUYcgkosw048]$/
export const SIGN_IN_STATE_PATTERN = /^[\w.~-]{8,128}$/
export const MAC_NAME_SHOWN_MAX = 40
export const APP_VERSION_MAX = 40
export const MAC_FALLBACK_NAME = 'Mac'

/** What Orvo for Mac sends along when it opens the sign-in in a browser. */
export type SignInRequest = {
  challenge: string
  state: string
  /** As the link gives it; nobody has checked it. */
  name: string | null
  version: string | null
}

type RouteParams = Readonly<Record<string, string | string[] | undefined>>

/** Null for a link that cannot have come from Orvo for Mac. */
export function parseSignInParams(params: RouteParams): SignInRequest | null {
  const { challenge, state } = params
  if (typeof challenge !== 'string' || !PKCE_CHALLENGE_PATTERN.test(challenge)) return null
  if (typeof state !== 'string' || !SIGN_IN_STATE_PATTERN.test(state)) return null
  const label = (name: string, max: number) =>
    cleanLabel([params[name]].flat()[0] ?? '', max) || null
  return {
    challenge,
    state,
    name: label('name', MAC_NAME_SHOWN_MAX),
    version: label('version', APP_VERSION_MAX),
  }
}

// Control characters, and marks that nobody sees but that reorder a text.
const INVISIBLE = /[\u0000-\u001f\u007f-\u009f\u200b-\u200f\u202a-\u202e\u2066-\u2069]/g

/** A text from outside as one plain line of at most `max` code units. */
export function cleanLabel(text: string, max: number): string {
  let label = ''
  for (const character of text.replace(INVISIBLE, ' ').replace(/\s+/g, ' ').trim()) {
    if (label.length + character.length > max) break
    label += character
  }
  return label.trim()
}

/** Brings the one-time code back to the Mac app that asked for it. */
export const signedInAddress = (code: string, state: string): string =>
  `${macScheme}://signed-in?code=${encodeURIComponent(code)}&state=${encodeURIComponent(state)}`

/** Never throws; the page says what to do when nothing happens. */
export async function openMacApp(address: string): Promise<void> {
  try {
    await openLink(address)
  } catch (error) {
    // The message may quote the address, and with it the code.
    console.warn(`[macs] could not open Orvo for Mac: ${errorNameOnly(error)}`)
  }
}
