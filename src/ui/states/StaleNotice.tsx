import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'

import { AppText } from '../text/AppText'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type StaleNoticeProps = { error?: unknown; title?: string; children?: ReactNode }

/** Goes with data that is still shown although refreshing it failed. */
export function StaleNotice({ error, title = 'Could not refresh', children }: StaleNoticeProps) {
  const { colors } = useTheme()
  return (
    <View accessibilityRole="alert" style={[styles.box, { backgroundColor: colors.warnSoft }]}>
      <AppText variant="smallStrong">{title}</AppText>
      {error === undefined || error === null ? null : (
        <AppText variant="small">{userMessageFor(error)}</AppText>
      )}
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  box: { borderRadius: radius.md, padding: spacing.md, gap: spacing.xxs },
})
