import { describeError } from '@/foundations/errors/errorTexts'
import { readApiMode } from '@/foundations/settings/backendMode'

export type Misconfiguration = {
  kind: 'misconfigured'
  reason: 'invalid_publishable_key' | 'missing_publishable_key' | 'invalid_api_mode'
  /** One sentence for the developer who made the build. */
  detail: string
}
export type AuthMode =
  { kind: 'clerk'; publishableKey: string } | { kind: 'dev-bypass' } | Misconfiguration

const KEY = 'PUBLIC_CLERK_PUBLISHABLE_KEY'

/** How this build gets its session. Only a development build on sample data may do without sign-in. */
export function resolveAuthMode(settings: {
  publishableKey: string | undefined
  isDev: boolean
  apiMode: string | undefined
}): AuthMode {
  const publishableKey = settings.publishableKey?.trim()
  if (publishableKey) {
    return isPlausiblePublishableKey(publishableKey)
      ? { kind: 'clerk', publishableKey }
      : misconfigured(
          'invalid_publishable_key',
          `${KEY} is set but is not a Clerk publishable key (expected pk_test_… or pk_live_… from the Clerk dashboard).`,
        )
  }
  if (!settings.isDev) {
    return misconfigured('missing_publishable_key', `${KEY} is not set in this release build.`)
  }
  try {
    if (readApiMode(settings.apiMode, true) === 'mock') return { kind: 'dev-bypass' }
  } catch (failure) {
    return misconfigured(
      'invalid_api_mode',
      `${KEY} is not set and the API mode is invalid: ${describeError(failure)}`,
    )
  }
  return misconfigured(
    'missing_publishable_key',
    `${KEY} is not set. Live API mode needs real sign-in; set the key, or use PUBLIC_ORVO_API_MODE=mock for dev mode.`,
  )
}

const misconfigured = (reason: Misconfiguration['reason'], detail: string): Misconfiguration => ({
  kind: 'misconfigured',
  reason,
  detail,
})

/** Such a key carries the identity service's host name, closed by a dollar sign, in Base64. */
export function isPlausiblePublishableKey(key: string): boolean {
  const body = /^pk_(?:test|live)_([\w+/-]+)={0,2}$/.exec(key)?.[1]
  if (!body) return false
  try {
    const host = atob(body.replaceAll('-', '+').replaceAll('_', '/'))
    return /^[a-z\d-]*\.[a-z\d.-]*\$$/i.test(host)
  } catch {
    return false
  }
}
