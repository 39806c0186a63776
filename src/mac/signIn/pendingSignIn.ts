import { createPendingItem } from '../pendingItem'
import { parseSignInParams } from './signInRequest'

const pending = createPendingItem('orvo.macs.pendingSignIn', 'sign-in request', (stored) =>
  stored && typeof stored === 'object' ? parseSignInParams(withoutNulls(stored)) : null,
)

const withoutNulls = (request: object) =>
  Object.fromEntries(Object.entries(request).filter(([, value]) => value !== null))

/** Keeps a Mac's sign-in request for after the sign-in to Orvo itself. */
export const rememberPendingSignIn = pending.remember
export const peekPendingSignInAt = pending.peekAt
export const takePendingSignIn = pending.take
