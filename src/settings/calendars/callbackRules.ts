import type { CalendarFinish } from '@/foundations/api/operations'
import type { SignInPlatform } from '@/platform/links/browserSignIn.types'

/** Where a calendar provider sends people back to the app. */
export const APP_CALLBACK_URL = 'orvo://oauth/callback'

const STATE = /^[wi]\.[A-Za-z0-9_-]{32,128}$/
const ERROR = /^[a-z_]{1,64}$/
const CODE_MAX = 2048

export type CallbackParams = { code?: string; state?: string; error?: string }

export type CallbackPlan =
  | { kind: 'invalid' }
  /** The sign-in began in the app on this device. */
  | { kind: 'handoff'; query: string }
  | { kind: 'signed_out' }
  | { kind: 'finish'; input: CalendarFinish }

/** What to do with what a sign-in page sent back. Anybody can make up such an address. */
export function planCallback(
  { state, code, error }: CallbackParams,
  { signedIn, platform }: { signedIn: boolean; platform: SignInPlatform },
): CallbackPlan {
  if (!state || !STATE.test(state)) return { kind: 'invalid' }
  if (!code && !error) return { kind: 'invalid' }
  if (code && code.length > CODE_MAX) return { kind: 'invalid' }
  if (error && !ERROR.test(error)) return { kind: 'invalid' }

  const input: CalendarFinish = code ? { state, code } : { state, error }
  const startedOn: SignInPlatform = state.startsWith('i.') ? 'ios' : 'web'
  if (startedOn === 'ios' && platform === 'web') {
    return {
      kind: 'handoff',
      query: new URLSearchParams({ ...input }).toString(),
    }
  }
  if (startedOn !== platform) return { kind: 'invalid' }
  return signedIn ? { kind: 'finish', input } : { kind: 'signed_out' }
}

export function paramsFromReturnedUrl(address: string): CallbackParams {
  const [, query = ''] = /\?([^#]*)/.exec(address) ?? []
  return paramsFromQueryString(query)
}

export function paramsFromQueryString(query: string): CallbackParams {
  const params = new URLSearchParams(query)
  const read = (name: string) => params.get(name) || undefined
  return { code: read('code'), state: read('state'), error: read('error') }
}
