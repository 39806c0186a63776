import { useEffect, useEffectEvent } from 'react'

import { useSession } from '@/foundations/account/session'
import { useViewerReadiness } from '@/foundations/api/backendContext'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { resumeLeaving } from '@/settings/account/deleteAccount'
import { SignOutSection } from '@/settings/SignOutSection'
import { AppText } from '@/ui/text/AppText'

import { CentredPage } from '../CentredPage'
import type { AccountState } from './accountState'

const DELETION_WORDING: Record<AccountState, { title: string; body: string }> = {
  deleting: {
    title: 'Your account is being deleted',
    body: 'Orvo is removing your account and everything in it: people, meetings, recordings, transcripts, recaps, reminders and your card. This usually finishes within minutes; Orvo keeps retrying if something goes wrong. It cannot be undone.',
  },
  deleted: {
    title: 'This account was deleted',
    body: 'Everything in it has been removed from Orvo.',
  },
}

export function AccountDeletionScreen({ state }: { state: AccountState }) {
  const { title, body } = DELETION_WORDING[state]
  const { userId, signOut } = useSession()
  const viewer = useViewerReadiness()
  const store = useRecordingStore()
  const resume = useEffectEvent(() => resumeLeaving(userId, { store, viewer, signOut }))
  useEffect(() => void resume(), [])

  return (
    <CentredPage role="summary">
      <AppText variant="title" accessibilityRole="header" align="center">
        {title}
      </AppText>
      <AppText tone="muted" align="center">
        {body}
      </AppText>
      <AppText tone="muted" align="center">
        To use Orvo again, sign up with a new account.
      </AppText>
      <SignOutSection />
    </CentredPage>
  )
}
