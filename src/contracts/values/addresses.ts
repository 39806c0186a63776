import { DOMAIN_BOUNDS, LIMITS } from '../limits'
import { andThen, failField, mapResult, ok, type Result } from '../results'

export const CONTRACT_EMAIL_PATTERN =
  /^(?!\.)(?!.*\.\.)([A-Z0-9_'+\-.]*)[A-Z0-9_+-]@([A-Z0-9][A-Z0-9-]*\.)+[A-Z]{2,}$/i

const HOST_LABEL = /^[\p{L}\p{N}](?:[\p{L}\p{N}-]*[\p{L}\p{N}])?$/u
const NEVER_IN_LOCAL_PART = /[\s@"(),:;<>[\]\\]/
const HTTP_URL = /^(https?):\/\/([^/?#\s@:]+)(:[0-9]{1,5})?([/?#][^\s]*)?$/i
const HIGHEST_PORT = 65_535
const LINKEDIN_DOMAIN = 'linkedin.com'

const isDottedHost = (labels: readonly string[]) =>
  labels.length >= 2 && labels.every((label) => HOST_LABEL.test(label))

export const EmailAddress = {
  parse(raw: string, path = 'email'): Result<string> {
    const address = raw.trim().toLowerCase()
    if (address === '') return failField(path, 'must not be empty')
    if (address.length > LIMITS.emailMax)
      return failField(path, `must be at most ${LIMITS.emailMax} characters`)
    const [name = '', domain, ...more] = address.split('@')
    if (domain === undefined || more.length > 0)
      return failField(path, 'must contain exactly one @')
    if (name === '') return failField(path, 'must have a name before the @')
    if (
      name.length > DOMAIN_BOUNDS.emailLocalPartMax ||
      NEVER_IN_LOCAL_PART.test(name) ||
      name.split('.').includes('')
    )
      return failField(path, 'has an invalid name before the @')
    const labels = domain.split('.')
    if (!isDottedHost(labels)) return failField(path, 'must have a dotted domain after the @')
    const topLevel = labels.at(-1) ?? ''
    if (topLevel.length < 2 || /^[0-9]+$/.test(topLevel))
      return failField(path, 'must end in a valid top-level domain')
    return CONTRACT_EMAIL_PATTERN.test(address)
      ? ok(address)
      : failField(path, "must be a plain address (letters, digits, . _ ' + - before the @)")
  },
}

type AbsoluteUrl = { scheme: string; host: string; url: string }

/** An http(s) address with scheme and host in lower case and the rest as it was written. */
export function parseAbsolute(raw: string, path: string): Result<AbsoluteUrl> {
  const text = raw.trim()
  if (text === '') return failField(path, 'must not be empty')
  if (text.length > LIMITS.urlMax)
    return failField(path, `must be at most ${LIMITS.urlMax} characters`)
  const match = HTTP_URL.exec(text)
  if (!match) return failField(path, 'must be an absolute http(s) URL without credentials')
  const [, writtenScheme = '', writtenHost = '', port = '', rest = ''] = match
  const scheme = writtenScheme.toLowerCase()
  const host = writtenHost.toLowerCase()
  if (host !== 'localhost' && !isDottedHost(host.split('.')))
    return failField(path, 'must have a valid host name')
  if (Number(port.slice(1)) > HIGHEST_PORT) return failField(path, 'has an invalid port')
  return ok({ scheme, host, url: `${scheme}://${host}${port}${rest}` })
}

export const HttpUrl = {
  parse: (raw: string, path = 'url'): Result<string> =>
    mapResult(parseAbsolute(raw, path), ({ url }) => url),
}

export const LinkedInUrl = {
  parse: (raw: string, path = 'linkedinUrl'): Result<string> =>
    andThen(parseAbsolute(raw, path), ({ scheme, host, url }) => {
      if (scheme !== 'https') return failField(path, 'must use https')
      return host === LINKEDIN_DOMAIN || host.endsWith(`.${LINKEDIN_DOMAIN}`)
        ? ok(url)
        : failField(path, `must be on ${LINKEDIN_DOMAIN}`)
    }),
}
