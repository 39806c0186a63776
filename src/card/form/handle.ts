import { describeError } from '@/foundations/errors/errorTexts'
import { HANDLE_INPUT_PATTERN, isReservedHandle } from '@/foundations/limits/cardFields'
import { CARD_LIMITS } from '@/foundations/limits/limits'
import { captureException } from '@/foundations/reporting/reporting'

const HANDLE_PROBLEMS = {
  empty: 'Choose a handle for your link.',
  invalid_chars: 'Use only letters, digits and hyphens.',
  too_short: `Use at least ${CARD_LIMITS.handleMin} characters.`,
  too_long: `Use at most ${CARD_LIMITS.handleMax} characters.`,
  edge_hyphen: 'Start and end with a letter or digit.',
  double_hyphen: 'Use single hyphens only.',
  reserved: 'That handle is reserved. Try another one.',
} as const

export type HandleProblem = keyof typeof HANDLE_PROBLEMS
export type HandleStatus =
  { ok: true; handle: string } | { ok: false; problem: HandleProblem; message: string }

export function handleStatus(text: string): HandleStatus {
  const handle = text.trim().toLowerCase()
  const problem = problemOf(handle)
  return problem ? { ok: false, problem, message: HANDLE_PROBLEMS[problem] } : { ok: true, handle }
}

function problemOf(handle: string): HandleProblem | null {
  if (handle === '') return 'empty'
  if (/[^a-z0-9-]/.test(handle)) return 'invalid_chars'
  if (handle.length < CARD_LIMITS.handleMin) return 'too_short'
  if (handle.length > CARD_LIMITS.handleMax) return 'too_long'
  if (/^-|-$/.test(handle)) return 'edge_hyphen'
  if (handle.includes('--')) return 'double_hyphen'
  if (isReservedHandle(handle)) return 'reserved'
  return HANDLE_INPUT_PATTERN.test(handle) ? null : 'invalid_chars'
}

/** A handle made from a name, or an empty text when the name yields none that is allowed. */
export function suggestHandle(name: string): string {
  const handle = withoutAccents(name)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-/, '')
    .slice(0, CARD_LIMITS.handleMax)
    .replace(/-$/, '')
  return handleStatus(handle).ok ? handle : ''
}

let warnedOfAccents = false

export function withoutAccents(text: string): string {
  try {
    return text.normalize('NFD').replace(/[\u0300-\u036F]/g, '')
  } catch (error) {
    // Some phones' script engines come without Unicode tables. Once is enough to know.
    if (!warnedOfAccents) {
      warnedOfAccents = true
      console.warn(
        `[card] handle suggestions lose accented letters; Unicode normalisation failed: ${describeError(error)}`,
      )
      captureException(error, 'card.normalize')
    }
    return text
  }
}
