/** What the app remembers of its widgets where they cannot reach it. */
export type WidgetPrivateState = {
  /** Stands in the shared folder as well; a folder without it is not the one we wrote. */
  owner: string | null
  /** Whose cards the widgets show. */
  account: string | null
  /** Good for one widget link. */
  key: string | null
  /** Good for one launch ticket. */
  secret: string | null
  /** Tickets that have been used. */
  spent: { id: string; atMs: number }[]
}

export const EMPTY_STATE: WidgetPrivateState = {
  owner: null,
  account: null,
  key: null,
  secret: null,
  spent: [],
}

const textOrNull = (value: unknown) => (typeof value === 'string' && value ? value : null)

/** Keeps what can be used of a stored state. */
export function cleanedState(stored: object): WidgetPrivateState {
  const { owner, account, key, secret, spent } = stored as Record<string, unknown>
  return {
    owner: textOrNull(owner),
    account: textOrNull(account),
    key: textOrNull(key),
    secret: textOrNull(secret),
    spent: Array.isArray(spent) ? spent.filter(isSpentTicket) : [],
  }
}

const isSpentTicket = (entry: { id?: unknown; atMs?: unknown } | null) =>
  typeof entry?.id === 'string' && typeof entry.atMs === 'number'
