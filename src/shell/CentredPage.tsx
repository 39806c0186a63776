import type { ReactNode } from 'react'
import { type AccessibilityRole, StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type CentredPageProps = { role: AccessibilityRole; children: ReactNode }

/** A whole screen with one short message in its middle. */
export function CentredPage({ role, children }: CentredPageProps) {
  const { colors } = useTheme()
  return (
    <SafeAreaView style={[styles.page, { backgroundColor: colors.canvas }]}>
      <View accessibilityRole={role} style={styles.column}>
        {children}
      </View>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
  column: { width: '100%', maxWidth: 440, alignItems: 'center', gap: spacing.md },
})
