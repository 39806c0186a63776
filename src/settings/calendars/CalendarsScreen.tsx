import { useState } from 'react'

import type { CalendarProvider } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useCalendarConnections } from '@/today/comingUp/calendars'
import { Button } from '@/ui/controls/Button'
import { SettingsNote } from '@/ui/settings/SettingsGroup'
import { SettingsHeader } from '@/ui/settings/SettingsHeader'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { ErrorView } from '@/ui/states/ErrorView'
import { FailureNote } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { Note } from '@/ui/states/Note'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { AppText } from '@/ui/text/AppText'

import { AccountPanel } from './AccountPanel'
import { CALENDAR_WORDING, CALENDARS_INTRO, DENIED_LINE } from './calendarWording'
import { connectCalendar } from './connectCalendar'

/** From here on the page offers no further account. */
export const ACCOUNT_LIMIT = 5

/** `notice` "denied": the sign-in that led here was refused. */
export function CalendarsScreen({ notice }: { notice?: string }) {
  const connections = useCalendarConnections()
  const [isDenied, setDenied] = useState(notice === 'denied')
  const connecting = useApiMutation('connect calendar', connectCalendar)
  const isConnecting = connecting.state.status === 'running'

  async function connect(provider: CalendarProvider) {
    setDenied(false)
    const result = await connecting.mutate(provider)
    if (result?.kind === 'denied') setDenied(true)
  }

  const { data, status, error } = connections
  const accounts = data?.accounts ?? []
  const hasAccounts = accounts.length > 0
  const isAtLimit = accounts.length >= ACCOUNT_LIMIT
  const googleOffered = data?.providers.google === true
  return (
    <SettingsPage intro={!hasAccounts && googleOffered ? CALENDARS_INTRO : undefined}>
      <SettingsHeader />
      {status === 'loading' && !data ? <LoadingView label="Loading calendars" /> : null}
      {status === 'error' && !data ? (
        <ErrorView
          title="Could not load calendars"
          error={error}
          onRetry={() => void connections.reload()}
        />
      ) : null}
      {status === 'error' && data ? <StaleNotice error={error} /> : null}
      {data && !hasAccounts && !googleOffered ? (
        <AppText tone="muted">{CALENDAR_WORDING.notOffered}</AppText>
      ) : null}
      {isDenied ? (
        <Note tone="muted" icon="info.circle">
          {DENIED_LINE}
        </Note>
      ) : null}
      {accounts.map((account) => (
        <AccountPanel
          key={account.id}
          account={account}
          busy={isConnecting}
          onReconnect={() => void connect(account.provider)}
        />
      ))}
      {connecting.state.status === 'error' ? (
        <FailureNote>{`Could not connect. ${userMessageFor(connecting.state.error)}`}</FailureNote>
      ) : null}
      {googleOffered && !isAtLimit ? (
        <Button
          {...(hasAccounts
            ? { label: 'Add another account', icon: 'plus' }
            : { label: 'Connect Google Calendar', icon: 'calendar', variant: 'primary' })}
          loading={isConnecting}
          onPress={() => void connect('google')}
        />
      ) : null}
      {isAtLimit ? <SettingsNote>{CALENDAR_WORDING.atLimit(ACCOUNT_LIMIT)}</SettingsNote> : null}
      {hasAccounts ? <SettingsNote>{CALENDARS_INTRO}</SettingsNote> : null}
    </SettingsPage>
  )
}
