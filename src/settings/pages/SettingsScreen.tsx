import Constants from 'expo-constants'
import { useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { openLegalPage } from '@/auth/openLegalPage'
import { useSession } from '@/foundations/account/session'
import { LEGAL_PAGES } from '@/foundations/limits/publicAddresses'
import { MACS_WORDING } from '@/mac/links/macWording'
import { notifications } from '@/platform/notices/notifications'
import { DeleteAccount } from '@/settings/account/DeleteAccount'
import { ExportData } from '@/settings/account/ExportData'
import { useCalendarAvailable } from '@/today/comingUp/calendars'
import { Panel } from '@/ui/lists/Panel'
import { SettingsBlock, SettingsGroup, SettingsHeading } from '@/ui/settings/SettingsGroup'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { SettingsRow } from '@/ui/settings/SettingsRow'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { AppearanceSetting } from './AppearanceSetting'
import { ConsentSetting } from './ConsentSetting'
import { DailyNudgeSetting } from './DailyNudgeSetting'
import { MemorySetting, useMemoryAvailable } from './MemorySetting'
import { useLanguageSummary } from './outputLanguages'
import { SignOutRow } from './SignOutRow'

export function SettingsScreen() {
  const { email } = useSession()
  const hasCalendars = useCalendarAvailable()
  const hasMemory = useMemoryAvailable()
  return (
    <SettingsPage>
      <SettingsGroup title="Your account">
        <SettingsRow label={email || 'Signed in'} />
        <PageRow label="Identities" page="/settings/identities" />
        <PageRow label={MACS_WORDING.settingsRow} page="/settings/macs" />
        <SignOutRow />
      </SettingsGroup>
      {hasCalendars ? (
        <SettingsGroup>
          <PageRow label="Calendars" page="/settings/calendars" />
        </SettingsGroup>
      ) : null}
      <SettingsGroup title="Appearance">
        <AppearanceSetting />
      </SettingsGroup>
      <DailyNudge />
      <SettingsGroup title="Languages">
        <LanguagesRow />
      </SettingsGroup>
      <View style={styles.part}>
        <SettingsHeading>AI and memory</SettingsHeading>
        <Panel rows>
          <SettingsBlock grouped={false}>
            <ConsentSetting />
          </SettingsBlock>
        </Panel>
        {hasMemory ? <MemorySetting /> : null}
      </View>
      <SettingsGroup title="Your data">
        <ExportData asRow />
        <DeleteAccount asRow />
      </SettingsGroup>
      <SettingsGroup title="About">
        {LEGAL_PAGES.map(({ label, url }) => (
          <SettingsRow
            key={label}
            label={label}
            chevron
            accessibilityLabel={label}
            onPress={() => void openLegalPage(label, url)}
          />
        ))}
      </SettingsGroup>
      <AppText variant="caption" tone="muted" align="center">
        {`Orvo · Version ${Constants.expoConfig?.version ?? '1.0.0'}`}
      </AppText>
    </SettingsPage>
  )
}

/** Only for a device that can ring. */
const DailyNudge = () =>
  notifications.areSupported ? (
    <View style={{ gap: spacing.sm }}>
      <SettingsHeading>Daily nudge</SettingsHeading>
      <DailyNudgeSetting />
    </View>
  ) : null

type Page = '/settings/identities' | '/settings/calendars' | '/settings/macs'

function PageRow({ label, page }: { label: string; page: Page }) {
  const router = useRouter()
  return (
    <SettingsRow
      label={label}
      chevron
      accessibilityLabel={label}
      onPress={() => router.push(page)}
    />
  )
}

function LanguagesRow() {
  const router = useRouter()
  const summary = useLanguageSummary()
  return (
    <SettingsRow
      label="Recap and drafts"
      hint={summary}
      chevron
      accessibilityLabel={`Languages. ${summary.replaceAll(' · ', '. ')}`}
      onPress={() => router.push('/settings/languages')}
    />
  )
}

const styles = StyleSheet.create({ part: { gap: spacing.md } })
