import { useEffect, useRef } from 'react'

import {
  clearPasswordReset,
  passwordResetAccountKey,
  pendingPasswordReset,
  restorePasswordReset,
} from '@/auth/passwordReset'
import { useSession } from '@/foundations/account/session'
import { useApi } from '@/foundations/api/backendContext'
import { describeError } from '@/foundations/errors/errorTexts'
import { useIsOffline } from '@/foundations/queries/connection'
import { captureException, isExpectedError } from '@/foundations/reporting/reporting'
import { onForeground } from '@/platform/onForeground'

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
  const isOffline = useIsOffline()
  const memory = useRef({ failures: 0, hasWarned: false })
  const run = useRef<() => void>(() => {})

  useEffect(() => {
    const state = memory.current
    let isDisposed = false
    let isRunning = false
    let retry: ReturnType<typeof setTimeout> | undefined

    async function signMacsOut() {
      clearTimeout(retry)
      if (isDisposed || isRunning) return
      isRunning = true
      try {
        await restorePasswordReset()
        const reset = pendingPasswordReset()
        if (!reset || isDisposed) return
        if (passwordResetAccountKey(email) !== reset.account) {
          if (!state.hasWarned)
            console.warn(
              "[macs] a password reset is waiting for another account: this account's Macs stay signed in",
            )
          state.hasWarned = true
          return
        }
        await api.unlinkAllMacs('password_reset')
        await clearPasswordReset()
        state.failures = 0
      } catch (error) {
        state.failures += 1
        console.warn(
          `[macs] could not sign Macs out after the password reset (try ${state.failures}): ${describeError(error)}`,
        )
        if (!isExpectedError(error)) captureException(error, 'macs.signOutAfterPasswordReset')
        if (!isDisposed)
          retry = setTimeout(() => void signMacsOut(), resetSignOutRetryDelayMs(state.failures))
      } finally {
        isRunning = false
      }
    }

    run.current = () => void signMacsOut()
    run.current()
    const stopListening = onForeground(run.current)
    return () => {
      isDisposed = true
      clearTimeout(retry)
      stopListening()
    }
  }, [api, email])

  const wasOffline = useRef(isOffline)
  useEffect(() => {
    if (wasOffline.current && !isOffline) run.current()
    wasOffline.current = isOffline
  }, [isOffline])
}
