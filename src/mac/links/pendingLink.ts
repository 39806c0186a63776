import { createPendingItem } from '../pendingItem'

const pending = createPendingItem('orvo.macs.pendingLink', 'code', (stored) =>
  typeof stored === 'string' ? stored : null,
)

/** Keeps a link's code for after the sign-in; null when the link carried none. */
export const rememberPendingLink = (code: string | null, now?: number): void =>
  pending.remember(code ?? '', now)
export const peekPendingLinkAt = pending.peekAt
/** An empty code: the link carried none. */
export const takePendingLink = pending.take
