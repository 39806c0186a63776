import Constants from 'expo-constants'
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { openLegalPage } from '@/auth/openLegalPage'
import { useSession } from '@/foundations/account/session'
import { LEGAL_PAGES } from '@/foundations/limits/publicAddresses'
import { SettingsGroup, SettingsHeading } from '@/settings/frame/SettingsGroup'
import { notifications } from '@/platform/notifications'
import { SettingsPage } from '@/settings/frame/SettingsPage'
import { SettingsRow } from '@/settings/frame/SettingsRow'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { AppearanceSetting } from './AppearanceSetting'
import { DailyNudgeSetting } from './DailyNudgeSetting'
import { useLanguageSummary } from './outputLanguages'
import { SignOutRow } from './SignOutRow'

export function SettingsScreen() {
  const { email } = useSession()
  return (
    <SettingsPage>
      <SettingsGroup title="Your account">
        <SettingsRow label={email || 'Signed in'} />
        <PageRow label="Identities" page="/settings/identities" />
        <PageRow label="Your Macs" page="/settings/macs" />
        <SignOutRow />
      </SettingsGroup>
      <SettingsGroup title="Appearance">
        <AppearanceSetting />
      </SettingsGroup>
      <DailyNudge />
      <SettingsGroup title="Languages">
        <LanguagesRow />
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
