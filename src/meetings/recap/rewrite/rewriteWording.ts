import type { User } from '@/foundations/api/accountRecords'
import type { Meeting } from '@/foundations/api/meetingRecords'
import type { RecapRewrite } from '@/foundations/api/operations'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError, type OrvoApiError } from '@/foundations/errors/orvoApiError'

import { waitCopy } from '../recapText'

export type RecapLanguage = NonNullable<Meeting['recapLanguage']>

export const RECAP_FEEDBACK_MAX = 1000
export const WRITE_AGAIN_LINK = 'Not quite right? Write again with feedback'

export const REGENERATE_WORDING = {
  button: 'Regenerate',
  writeAgain: 'Write again',
  writeAgainIn: (language: string) => `Write again in ${language}`,
  languageHeading: 'Language for this meeting',
  addFeedback: 'Add feedback…',
  languages: { meeting: 'Same as the meeting', english: 'English', chinese: '中文' },
} as const satisfies { languages: Record<RecapLanguage, string>; [word: string]: unknown }

export const recapLanguageFor = (
  meeting: Pick<Meeting, 'recapLanguage'>,
  user?: Pick<User, 'outputLanguage'> | null,
): RecapLanguage => meeting.recapLanguage ?? user?.outputLanguage?.recap ?? 'meeting'

export function regenerateInput(note: string, language?: RecapLanguage | null): RecapRewrite {
  const feedback = note.trim()
  return { ...(feedback && { feedback }), ...(language && { language }) }
}

const isRateLimit = (error: unknown): error is OrvoApiError =>
  isOrvoApiError(error) && (error.problem === 'rate_limited' || error.code === 'rate_limited')

/** How long the refusal of a rewrite holds, from when it came; null when it does not say. */
export const refusalWaitMs = (error: unknown): number | null =>
  isRateLimit(error) ? error.retryAfterMs : null

export function regenerateErrorMessage(error: unknown, elapsedMs = 0): string {
  if (isRateLimit(error)) {
    const remainingMs = (refusalWaitMs(error) ?? 0) - Math.max(0, elapsedMs)
    const when =
      remainingMs > 0 ? `You can ask again in ${waitCopy(remainingMs)}.` : 'Please try again later.'
    return `You have asked for a lot of new recaps. ${when}`
  }
  if (isOrvoApiError(error) && error.problem === 'invalid_state') {
    return 'A recap may already be on its way for this meeting. Pull down to check, then try again.'
  }
  return userMessageFor(error)
}

/** The refusal was for a while only, and that is over. */
export function isStaleRefusal(error: unknown, elapsedMs = 0): boolean {
  const waitMs = refusalWaitMs(error)
  return waitMs !== null && waitMs <= Math.max(0, elapsedMs)
}
