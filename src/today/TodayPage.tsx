import type { ReactNode } from 'react'
import { ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { useContentColumn } from '@/ui/layout/useContentColumn'
import { usePullToRefresh } from '@/ui/screen/usePullToRefresh'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export const TODAY_INSET = spacing.md

type TodayPageProps = {
  children: ReactNode
  refreshing: boolean
  onRefresh: () => void
  contentStyle?: StyleProp<ViewStyle>
}

export function TodayPage({ children, refreshing, onRefresh, contentStyle }: TodayPageProps) {
  const { colors } = useTheme()
  const { contained } = useContentColumn()
  const pullToRefresh = usePullToRefresh(refreshing, onRefresh)
  return (
    <SafeAreaView
      edges={['bottom']}
      style={[styles.fill, { backgroundColor: contained ? 'transparent' : colors.canvas }]}
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, contentStyle]}
        refreshControl={pullToRefresh}
      >
        {children}
      </ScrollView>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingHorizontal: spacing.sm, paddingTop: spacing.sm, paddingBottom: spacing.xl },
})
