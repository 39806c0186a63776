import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { captureMessage } from '@/foundations/reporting/reporting'

import {
  CARD_FIELD_LABELS,
  CARD_FORM_FIELDS,
  type CardFormErrors,
  type CardFormField,
} from './cardForm'

const NOT_ACCEPTED = 'Orvo did not accept this. Check it and try again.'

export type SaveRefusal = {
  /** What to say under each field. */
  fields: CardFormErrors
  firstField: CardFormField | null
  lines: string[]
  /** All of it in one go, for a screen reader. */
  summary: string
}

/** Puts a refusal of the backend where the user can mend it. */
export function placeSaveRefusal(error: unknown): SaveRefusal {
  const fields = refusalsByField(error)
  const marked = CARD_FORM_FIELDS.filter((field) => fields[field])
  const lines = marked.length
    ? marked.map((field) => `${CARD_FIELD_LABELS[field]}: ${fields[field]}`)
    : [userMessageFor(error)]
  return {
    fields,
    firstField: marked[0] ?? null,
    lines,
    summary: ['Your card was not saved.', ...lines].join(' '),
  }
}

function refusalsByField(error: unknown): CardFormErrors {
  if (!isOrvoApiError(error)) return {}
  if (error.problem === 'handle_taken' || error.problem === 'handle_reserved') {
    return { handle: userMessageFor(error) }
  }
  if (error.problem !== 'validation_failed') return {}
  return Object.fromEntries(refusedFields(error).map((field) => [field, NOT_ACCEPTED]))
}

/** The fields that a refusal names, in the order of the form. */
export function refusedFields(error: unknown): CardFormField[] {
  if (!isOrvoApiError(error)) return []
  const named = error.details.map(({ path }) => path.split('.')[0])
  return CARD_FORM_FIELDS.filter((field) => named.includes(field))
}

/** The editor checks by the backend's rules. When the two disagree, we want to hear of it. */
export function reportRuleDrift(error: unknown): void {
  if (!isOrvoApiError(error)) return
  const drifted = driftedFields(error.problem, refusedFields(error))
  if (drifted.length === 0) return
  console.warn(
    `[card] the server refused fields the editor accepted (card-rules out of step?): ${drifted.join(', ')} [problem=${error.problem}]`,
  )
  captureMessage('card.rules_drift', {
    tags: { problem: String(error.problem) },
    context: Object.fromEntries(drifted.map((field) => [field, true])),
  })
}

function driftedFields(problem: string | null, refused: CardFormField[]): CardFormField[] {
  if (problem === 'handle_reserved') return ['handle']
  return problem === 'validation_failed' ? refused : []
}
