import { useState } from 'react'

import { useSession } from '@/foundations/account/session'
import { logFailure } from '@/foundations/reporting/logFailure'
import { MAC_WINDOW_WORDING } from '@/mac/window/macWindowWording'
import { isMacShell, mockMacScenario } from '@/platform/mac/macShell'
import { showAlert } from '@/platform/notices/alerts'
import { resumeReminderSync, suspendReminderSync } from '@/reminders/reminderSync'
import { confirm } from '@/ui/stores/confirm'

export const NOTHING_TO_SIGN_OUT_OF =
  'Dev mode has no session to sign out of. Set PUBLIC_CLERK_PUBLISHABLE_KEY to use real sign-in.'

export function useSignOut() {
  const session = useSession()
  const [busy, setBusy] = useState(false)

  async function signOut() {
    setBusy(true)
    suspendReminderSync()
    try {
      await session.signOut()
    } catch (error) {
      resumeReminderSync()
      logFailure('[auth] sign out failed', error, 'auth.sign_out')
      showAlert({
        title: 'Could not sign out',
        message: 'Check your connection and try again.',
      })
    } finally {
      setBusy(false)
    }
  }

  const confirmSignOut = () =>
    confirm({
      title: 'Sign out of Orvo?',
      message: isMacShell()
        ? MAC_WINDOW_WORDING.signOutConfirmBody
        : 'You can sign back in with a code sent to your email.',
      destructive: 'Sign out',
      onConfirm: () => void signOut(),
    })

  const isDevBypass = session.mode === 'dev-bypass' && mockMacScenario() === null
  return { confirmSignOut, busy, isDevBypass }
}
