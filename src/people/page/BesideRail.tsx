import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { MEETING_RAIL, type MeetingLayout } from '@/ui/layout/contentColumn'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type BesideRailProps = { layout: MeetingLayout; rail: ReactNode; children: ReactNode }

/** The sections of a page, with a rail to their right where the window has room for one. */
export function BesideRail({ layout, rail, children }: BesideRailProps) {
  const { colors } = useTheme()
  // One tree for both, so that resizing the window closes nothing that was opened in a section.
  return (
    <View style={layout.beside && styles.beside}>
      <View style={[styles.column, layout.beside && styles.document]}>{children}</View>
      {layout.beside ? (
        <View style={[styles.rail, { width: layout.rail, borderLeftColor: colors.line }]}>
          {rail}
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.xl, marginTop: spacing.md },
  beside: { flexDirection: 'row', gap: MEETING_RAIL.gap / 2 },
  document: { flex: 1, minWidth: 0, paddingRight: MEETING_RAIL.gap / 2 },
  rail: {
    marginTop: spacing.md,
    paddingLeft: MEETING_RAIL.gap / 2,
    borderLeftWidth: StyleSheet.hairlineWidth,
  },
})
