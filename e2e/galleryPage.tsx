import { Link } from 'expo-router'
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useContentColumn } from '@/ui/layout/useContentColumn'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** One family of components on a page of its own, in the column that every screen uses. */
export function GalleryPage({ title, children }: { title: string; children: ReactNode }) {
  const { colors } = useTheme()
  const { maximum } = useContentColumn('form')
  return (
    <ScrollView role="main" style={{ backgroundColor: colors.canvas }}>
      <View style={[styles.column, { maxWidth: maximum + 2 * spacing.lg }]}>
        {/* Something to focus, so that a page of plain text scrolls by keyboard too. */}
        <Link href="/">
          <AppText variant="small" tone="link">
            All components
          </AppText>
        </Link>
        <AppText variant="title" accessibilityRole="header">
          {title}
        </AppText>
        {children}
      </View>
    </ScrollView>
  )
}

export function Specimen({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.specimen}>
      <AppText variant="section" accessibilityRole="header" aria-level={2}>
        {title}
      </AppText>
      {children}
    </View>
  )
}

export function Row({ children }: { children: ReactNode }) {
  return <View style={styles.row}>{children}</View>
}

const styles = StyleSheet.create({
  column: { width: '100%', alignSelf: 'center', padding: spacing.lg, gap: spacing.xxl },
  specimen: { gap: spacing.md },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
})
