import { failField, ok, type Result } from '../results'

export type BoundedTextOptions = {
  path: string
  max: number
  min?: number
  singleLine?: boolean
}

// Everything below the space except tab and line feed, and the second block of control characters.
const CONTROL_CHARACTERS = /[\u0000-\u0008\u000B-\u001F\u007F-\u009F]/g

/** The text without control characters and outer white space; on one line if asked for. */
export function cleanText(text: string, singleLine = false): string {
  const printable = text.replace(CONTROL_CHARACTERS, '')
  if (!singleLine) return printable.trim()
  return printable.replace(/\s+/g, (gap) => (/[\n\t]/.test(gap) ? ' ' : gap)).trim()
}

export const BoundedText = {
  parse(raw: string, { path, max, min = 1, singleLine }: BoundedTextOptions): Result<string> {
    const text = cleanText(raw, singleLine)
    if (text.length < min)
      return failField(path, min <= 1 ? 'must not be empty' : `must be at least ${min} characters`)
    if (text.length > max) return failField(path, `must be at most ${max} characters`)
    return ok(text)
  },

  parseOptional(
    raw: string | null | undefined,
    options: BoundedTextOptions,
  ): Result<string | null> {
    const text = cleanText(raw ?? '', options.singleLine)
    return text === '' ? ok(null) : BoundedText.parse(text, { ...options, min: 1 })
  },

  /** Shortened for display, with an ellipsis in place of what was left out. */
  truncate(text: string, max: number): string {
    if (text.length <= max) return text
    // Half of an emoji would show as a box.
    const kept = text.slice(0, Math.max(0, max - 1)).replace(/[\uD800-\uDBFF]$/, '')
    return `${kept.trimEnd()}…`
  },
}

/** Blank means that there is none; anything else is for `parse` to judge. */
export function parseNullable<Value>(
  raw: string | null | undefined,
  parse: (raw: string) => Result<Value>,
): Result<Value | null> {
  return raw == null || raw.trim() === '' ? ok(null) : parse(raw)
}
