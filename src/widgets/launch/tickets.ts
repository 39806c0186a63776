/** Leave to start something, written by a widget just before it brings the app forward. */
export type LaunchTicket = {
  id: string
  createdAtMs: number
  action: 'record' | 'debrief'
}

export type TicketVerdict =
  | { ok: true; ticket: LaunchTicket }
  | { ok: false; reason: 'missing' | 'malformed' | 'forged' | 'replayed' | 'stale' }

export const TICKET_MAX_AGE_MS = 10_000
const CLOCK_SKEW_MS = 2000
/** Older than this a ticket is refused for its age alone, so its id need not be remembered. */
export const TICKET_REMEMBER_MS = TICKET_MAX_AGE_MS + CLOCK_SKEW_MS

/** Anything shorter might be guessed. */
export const SHORTEST_SECRET = 16

export function judgeTicket(
  text: string | null,
  now: number,
  spentIds: ReadonlySet<string>,
  secret: string | null,
): TicketVerdict {
  const refused = (reason: Extract<TicketVerdict, { ok: false }>['reason']) =>
    ({ ok: false, reason }) as const

  if (text === null) return refused('missing')
  const value = parsed(text)
  if (typeof value !== 'object' || value === null) return refused('malformed')

  const ticket = value as Record<string, unknown>
  const isOurs = secret !== null && secret.length >= SHORTEST_SECRET && ticket.secret === secret
  // First of all: who does not know the secret learns nothing else either.
  if (!isOurs) return refused('forged')

  const { id, createdAtMs, action } = ticket
  if (typeof id !== 'string' || !id) return refused('malformed')
  if (typeof createdAtMs !== 'number' || !Number.isFinite(createdAtMs)) return refused('malformed')
  if (action !== 'record' && action !== 'debrief') return refused('malformed')

  if (spentIds.has(id)) return refused('replayed')
  const ageMs = now - createdAtMs
  if (ageMs > TICKET_MAX_AGE_MS || ageMs < -CLOCK_SKEW_MS) return refused('stale')
  return { ok: true, ticket: { id, createdAtMs, action } }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    if (error instanceof SyntaxError) return undefined
    throw error
  }
}
