import { OrvoApiError } from '@/foundations/errors/orvoApiError'

export type ApiMode = 'mock' | 'live'
export type BackendConfig = { mode: 'mock' } | { mode: 'live'; convexUrl: string }

/** Development builds run on sample data unless told otherwise; a release build must say what it wants. */
export function readApiMode(value: string | undefined, isDev: boolean): ApiMode {
  if (value === 'mock' || value === 'live') return value
  if (value) {
    throw notConfigured(`PUBLIC_ORVO_API_MODE must be "mock" or "live", got "${value}"`)
  }
  if (isDev) return 'mock'
  throw notConfigured('PUBLIC_ORVO_API_MODE is not set in this release build')
}

export function resolveBackendConfig(settings: {
  apiMode: string | undefined
  convexUrl: string | undefined
  isDev: boolean
}): BackendConfig {
  if (readApiMode(settings.apiMode, settings.isDev) === 'mock') return { mode: 'mock' }

  const address = (settings.convexUrl ?? '').trim()
  if (!address) {
    throw notConfigured('PUBLIC_CONVEX_URL is not set; live mode needs the Convex deployment URL')
  }
  const deployment = settings.isDev ? /^https?:\/\/[^/\s]+\/?$/ : /^https:\/\/[^/\s]+\/?$/
  if (!deployment.test(address)) {
    throw notConfigured(
      'PUBLIC_CONVEX_URL must be the deployment URL, e.g. https://your-deployment.convex.cloud (http:// is accepted only in development builds)',
    )
  }
  return { mode: 'live', convexUrl: address.replace(/\/$/, '') }
}

const notConfigured = (message: string) => new OrvoApiError('not_configured', message)
