export const MOCK_KEEP_WARM_SCENARIOS = [
  'ok',
  'slow',
  'rate_limited',
  'rate_limited_no_time',
  'nothing',
  'error',
] as const
export type MockKeepWarmScenario = (typeof MOCK_KEEP_WARM_SCENARIOS)[number]

export const MOCK_KEEP_WARM_SLOW_MS = 4000
export const MOCK_KEEP_WARM_RETRY_MS = 45 * 60_000

const CLOSING = 'No need to reply. Wishing you a good week.'

type NoteInput = {
  displayName: string
  comingUp?: string
  caresAbout?: string
  hasMet: boolean
  /** How many notes this person had before; no two in a row read the same. */
  drafted: number
}

/** A short friendly note to somebody the user has not spoken to for a while. */
export function writeKeepWarmNote({
  displayName,
  comingUp,
  caresAbout,
  hasMet,
  drafted,
}: NoteInput): { subject: string; body: string; text: string } {
  const firstName = displayName.trim().split(/\s+/)[0]
  const isEven = drafted % 2 === 0
  const greeting = isEven
    ? `Hi ${firstName}, you came to mind this week.`
    : `Hi ${firstName}, it has been a while and I was thinking of you.`

  const lines: string[] = []
  if (comingUp) lines.push(`I hope ${toThem(comingUp)} is coming together well.`)
  if (caresAbout) lines.push(`I still think about what you said on ${toThem(caresAbout)}.`)
  if (hasMet) lines.push('I enjoyed our last conversation and wanted to say so.')
  const first = lines.length > 0 ? drafted % lines.length : 0
  const kept = [...lines.slice(first), ...lines.slice(0, first)].slice(0, 2)

  return {
    subject: isEven ? 'Thinking of you' : 'A quick hello',
    body: [greeting, kept.join(' '), CLOSING].join('\n\n'),
    text: [greeting, ...kept, CLOSING].join(' '),
  }
}

/** Facts speak about a person; a note speaks to them. An acronym keeps its capitals. */
const toThem = (fact: string): string =>
  fact
    .replace(/^(Her|His|Their)\s+/, 'your ')
    .replace(/^\p{Lu}(?=\p{Ll})/u, (letter) => letter.toLowerCase())
