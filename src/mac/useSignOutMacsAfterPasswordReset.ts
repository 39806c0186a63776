import { useEffect, useRef, useState } from 'react'

import {
  clearPasswordReset,
  passwordResetAccountKey,
  pendingPasswordReset,
  restorePasswordReset,
} from '@/auth/passwordReset'
import { useSession } from '@/foundations/account/session'
import { useApi } from '@/foundations/api/backendContext'
import { useBackgroundRun } from '@/foundations/background/useBackgroundRun'
import { logFailure } from '@/foundations/reporting/logFailure'

export const RESET_SIGN_OUT_FIRST_RETRY_MS = 5000
export const RESET_SIGN_OUT_MAX_RETRY_MS = 300_000

export function resetSignOutRetryDelayMs(failures: number): number {
  const doublings = Math.min(Math.max(failures - 1, 0), 10)
  return Math.min(RESET_SIGN_OUT_MAX_RETRY_MS, RESET_SIGN_OUT_FIRST_RETRY_MS * 2 ** doublings)
}

/** Whoever had the old password may still sit at a Mac of this account: sign them all out. */
export function useSignOutMacsAfterPasswordReset(): void {
  const api = useApi()
  const { email } = useSession()
  const hasWarned = useRef(false)
  const [failures, setFailures] = useState(0)
  const [retries, setRetries] = useState(0)

  async function signMacsOut(isStopped: () => boolean) {
    try {
      await restorePasswordReset()
      const reset = pendingPasswordReset()
      if (!reset || isStopped()) return
      if (passwordResetAccountKey(email) !== reset.account) {
        if (!hasWarned.current)
          console.warn(
            "[macs] a password reset is waiting for another account: this account's Macs stay signed in",
          )
        hasWarned.current = true
        return
      }
      await api.unlinkAllMacs('password_reset')
      await clearPasswordReset()
      setFailures(0)
    } catch (error) {
      logFailure(
        `[macs] could not sign Macs out after the password reset (try ${failures + 1})`,
        error,
        'macs.signOutAfterPasswordReset',
      )
      setFailures(failures + 1)
    }
  }
  useBackgroundRun(signMacsOut, `${email} ${retries}`)

  useEffect(() => {
    if (failures === 0) return
    const retry = () => setRetries((count) => count + 1)
    const timer = setTimeout(retry, resetSignOutRetryDelayMs(failures))
    return () => clearTimeout(timer)
  }, [failures])
}
