import { sha256Hex } from '@/contracts/sha256'
import { keyValueStore } from '@/platform/storage/keyValueStore'

/** A password was reset on this device; the account's Macs are to be signed out after the next sign-in. */
export type KeptPasswordReset = { at: number; account: string }

export const PASSWORD_RESET_TTL_MS = 86_400_000

const STORE_KEY = 'orvo.macs.passwordReset'
let kept: KeptPasswordReset | null = null
/** When the last reset that is done with happened: its note may have refused to be deleted. */
let doneAt: number | null = null

// Only the name of a failure: its message might quote what was being stored.
const warn = (what: string, failure: unknown) =>
  console.warn(`[macs] ${what}: ${failure instanceof Error ? failure.name : 'NonError'}`)

/** Names an account without telling its e-mail address. */
export function passwordResetAccountKey(email: string | null): string | null {
  const address = email?.trim().toLowerCase()
  return address ? sha256Hex(`orvo.macs.accountKey:${address}`) : null
}

/** Never throws, like all here: a sign-in must not fail over this. */
export async function rememberPasswordReset(
  email: string | null,
  at: number = Date.now(),
): Promise<boolean> {
  const account = passwordResetAccountKey(email)
  if (!account) {
    console.warn('[macs] the password reset is not kept: no account key')
    return false
  }
  kept = { at, account }
  try {
    await keyValueStore.set(STORE_KEY, JSON.stringify(kept))
  } catch (failure) {
    warn('could not keep the password reset across a restart', failure)
  }
  return true
}

/** Reads what an earlier run of the app kept. */
export async function restorePasswordReset(): Promise<void> {
  if (kept) return
  try {
    const stored = acceptedReset(await keyValueStore.get(STORE_KEY))
    if (stored?.at !== doneAt) kept ??= stored
  } catch (failure) {
    warn('could not read the kept password reset', failure)
  }
}

function acceptedReset(text: string | null): KeptPasswordReset | null {
  const { at, account } = (text ? JSON.parse(text) : null) ?? {}
  if (typeof at !== 'number' || typeof account !== 'string') return null
  return /^[\da-f]{64}$/.test(account) ? { at, account } : null
}

/** The reset that still waits; one older than a day, or from the future, is dropped. */
export function pendingPasswordReset(now: number = Date.now()): KeptPasswordReset | null {
  if (!kept) return null
  const age = now - kept.at
  if (age >= 0 && age <= PASSWORD_RESET_TTL_MS) return kept
  void clearPasswordReset()
  return null
}

export async function clearPasswordReset(): Promise<void> {
  doneAt = kept?.at ?? doneAt
  kept = null
  try {
    await keyValueStore.remove(STORE_KEY)
  } catch (failure) {
    warn('could not clear the kept password reset', failure)
  }
}

export function forgetPasswordResetInMemory(): void {
  kept = null
}
