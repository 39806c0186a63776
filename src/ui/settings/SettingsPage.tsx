import type { ReactNode } from 'react'

import { Screen } from '../screen/Screen'
import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'

/** The width of the settings column. */
export const SETTINGS_COLUMN = 680

export type SettingsPageProps = {
  /** A line of what the page is for, close under the header. */
  intro?: string
  refreshing?: boolean
  onRefresh?: () => void
  children?: ReactNode
}

export function SettingsPage({ intro, children, refreshing, onRefresh }: SettingsPageProps) {
  return (
    <Screen
      maxWidth={SETTINGS_COLUMN + 2 * spacing.lg}
      contentStyle={{ gap: spacing.xl }}
      refreshing={refreshing}
      onRefresh={onRefresh}
    >
      {intro ? (
        <AppText variant="small" tone="muted">
          {intro}
        </AppText>
      ) : null}
      {children}
    </Screen>
  )
}
