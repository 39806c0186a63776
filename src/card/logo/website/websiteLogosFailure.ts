import { websiteHost } from '@/card/form/brandColor'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { counted } from '@/foundations/time/lengths'

/** What to tell the user when a website's images could not be had. */
export function websiteLogosFailure(error: unknown, url: string): string {
  if (isOrvoApiError(error)) {
    if (error.code === 'validation') {
      return `Orvo couldn’t read ${websiteHost(url)}. Check the address, or upload your logo.`
    }
    if (error.code === 'rate_limited') {
      return `You’ve looked up a lot of websites. Try again ${waitWords(error.retryAfterMs)}, or upload your logo.`
    }
    if (error.code === 'not_found') return 'Those images are no longer available. Look again.'
  }
  return userMessageFor(error)
}

function waitWords(retryAfterMs: number | null): string {
  if (retryAfterMs === null) return 'later'
  const minutes = Math.max(1, Math.ceil(retryAfterMs / 60_000))
  return `in about ${counted(minutes, 'minute')}`
}
