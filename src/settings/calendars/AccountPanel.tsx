import { StyleSheet, View } from 'react-native'

import type { Calendar, CalendarAccount } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { Button } from '@/ui/controls/Button'
import { Toggle } from '@/ui/controls/Toggle'
import { Panel } from '@/ui/lists/Panel'
import { GroupRow, SettingsRow } from '@/ui/settings/SettingsRow'
import { FailureNote } from '@/ui/states/Failure'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { CALENDAR_WORDING, DISCONNECT_BODY, PROVIDER_LABELS } from './calendarWording'

type AccountPanelProps = {
  account: CalendarAccount
  /** A sign-in is running on the page. */
  busy: boolean
  onReconnect: () => void
}

/** One connected account with its calendars. */
export function AccountPanel({ account, busy, onReconnect }: AccountPanelProps) {
  const { id, email, calendars } = account
  const needsReconnect = account.status === 'needs_reconnect'
  const syncing = useApiMutation(
    'set calendar sync',
    (backend, { calendarId, sync }: { calendarId: string; sync: boolean }) =>
      backend.setCalendarSync(calendarId, sync),
  )
  const leaving = useApiMutation('disconnect calendar', async (backend) => {
    await backend.disconnectCalendar(id)
    return true
  })
  const error = syncing.state.error ?? leaving.state.error

  const askToDisconnect = () =>
    confirm({
      title: `Disconnect ${email}?`,
      message: DISCONNECT_BODY,
      destructive: 'Disconnect',
      onConfirm: () => void leaving.mutate(),
    })

  return (
    <View style={styles.column}>
      <Panel rows>
        <AccountRow account={account} busy={busy} onReconnect={onReconnect} />
        {calendars.map((calendar) => (
          <CalendarRow
            key={calendar.id}
            calendar={calendar}
            disabled={needsReconnect || syncing.state.status === 'running'}
            onChange={(sync) => void syncing.mutate({ calendarId: calendar.id, sync })}
          />
        ))}
        <SettingsRow
          label="Disconnect"
          tone="bad"
          accessibilityLabel={`Disconnect ${email}`}
          disabled={leaving.state.status === 'running'}
          onPress={askToDisconnect}
        />
      </Panel>
      {error ? (
        <FailureNote>{`Could not change this. ${userMessageFor(error)}`}</FailureNote>
      ) : null}
    </View>
  )
}

function AccountRow({ account, busy, onReconnect }: AccountPanelProps) {
  const { email, provider, status } = account
  const label = PROVIDER_LABELS[provider]
  const needsReconnect = status === 'needs_reconnect'
  return (
    <GroupRow
      trailing={
        needsReconnect ? (
          <Button
            label="Reconnect"
            variant="primary"
            size="small"
            block={false}
            accessibilityLabel={`Reconnect ${email}`}
            disabled={busy}
            onPress={onReconnect}
          />
        ) : (
          <AppText variant="small" tone="muted">
            Connected
          </AppText>
        )
      }
    >
      <AppText variant="bodyStrong" numberOfLines={1}>
        {email}
      </AppText>
      <AppText variant="small" tone="muted">
        {needsReconnect ? CALENDAR_WORDING.lostAccess(label) : label}
      </AppText>
    </GroupRow>
  )
}

type CalendarRowProps = {
  calendar: Calendar
  disabled: boolean
  onChange: (sync: boolean) => void
}

function CalendarRow({ calendar, disabled, onChange }: CalendarRowProps) {
  return (
    <GroupRow
      trailing={
        <View style={styles.sync}>
          <AppText variant="small" tone="muted" aria-hidden importantForAccessibility="no">
            Sync
          </AppText>
          <Toggle
            accessibilityLabel={`Sync ${calendar.name}`}
            value={calendar.sync}
            disabled={disabled}
            onValueChange={onChange}
          />
        </View>
      }
    >
      <AppText numberOfLines={1}>{calendar.name}</AppText>
      {calendar.primary ? (
        <AppText variant="small" tone="muted">
          Main calendar
        </AppText>
      ) : null}
    </GroupRow>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.sm },
  sync: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
})
