import { sha256Hex } from '@/contracts/sha256'
import { keyValueStore } from '@/platform/keyValueStore'

/** A password was reset on this device; the account's Macs are to be signed out after the next sign-in. */
export type KeptPasswordReset = { at: number; account: string }

const STORE_KEY = 'orvo.macs.passwordReset'
let kept: KeptPasswordReset | null = null

/** The reset remembered in this run of the app. */
export const keptPasswordReset = (): KeptPasswordReset | null => kept

/** Names an account without telling its e-mail address. */
export function passwordResetAccountKey(email: string | null): string | null {
  const address = email?.trim().toLowerCase()
  return address ? sha256Hex(`tuvo.lnk.accountWipeKey:${address}`) : null
}

/** Never throws: a sign-in must not fail over this. */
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
    const name = failure instanceof Error ? failure.name : 'NonError'
    console.warn(`[macs] could not keep the password reset across a restart: ${name}`)
  }
  return true
}
