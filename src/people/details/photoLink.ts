/** The short-lived link to a person's selfie with the user: when to ask for it, and what to show. */

/** A link closer to its end than this is renewed. */
const PHOTO_LINK_MARGIN_MS = 5 * 60_000

export type PhotoLink = { url: string; expiresAtMs: number }

export type PhotoState = {
  version: string
  personId: string
  /** Null for a person without a selfie, or when no link could be had. */
  link: PhotoLink | null
  failed: boolean
}

export class PhotoAnswerError extends Error {
  override readonly name = 'PhotoAnswerError'
}

/** A link belongs to one state of the person's record; any change of it may mean another photo. */
export const photoVersion = (personId: string, updatedAt: string): string =>
  `${personId}@${updatedAt}`

export function shouldFetchPhoto(
  state: PhotoState | null,
  version: string,
  nowMs: number,
  forced = false,
): boolean {
  if (state?.version !== version) return true
  if (state.failed && forced) return true
  return state.link !== null && state.link.expiresAtMs - nowMs < PHOTO_LINK_MARGIN_MS
}

/** A link that is still in hand for the same person goes on being shown. */
export const afterFailure = (
  previous: PhotoState | null,
  version: string,
  personId: string,
): PhotoState => ({
  version,
  personId,
  link: previous?.personId === personId ? previous.link : null,
  failed: true,
})

export const visiblePhotoUrl = (
  state: PhotoState | null,
  personId: string | null,
): string | null => (state?.personId === personId ? (state?.link?.url ?? null) : null)

export function readPhotoAnswer(answer: unknown): PhotoLink | null {
  if (answer === null) return null
  if (typeof answer !== 'object') {
    throw new PhotoAnswerError(`expected an object or null, got ${typeof answer}`)
  }
  const { url, expiresAt } = answer as Record<string, unknown>
  if (typeof url !== 'string' || !/^https?:\/\/\S+$/.test(url)) {
    throw new PhotoAnswerError('url is not an http(s) link')
  }
  const expiresAtMs = typeof expiresAt === 'string' ? Date.parse(expiresAt) : NaN
  if (Number.isNaN(expiresAtMs)) throw new PhotoAnswerError('expiresAt is not an instant')
  return { url, expiresAtMs }
}

/** Whether the backend is one that keeps no photos at all. */
export function isMissingFunction(failure: unknown): boolean {
  const message = failure instanceof Error ? failure.message : failure
  return (
    typeof message === 'string' &&
    /could not find public function|mock backend has no function/i.test(message)
  )
}

/** Whoever has the link can see the photo, so no log may hold it. */
export const withoutLinks = (text: string): string => text.replace(/https?:\/\/\S+/gi, '<link>')
