import { StyleSheet, View } from 'react-native'

import { bulletText, trimmed } from '@/meetings/handoff/recapCopies'
import { CopyButton } from '@/ui/handoff/CopyButton'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type PointKind = 'decided' | 'blocker' | 'question'
export type PointListProps = {
  kind: PointKind
  label: string
  items: readonly string[] | undefined
}

/** One list of short points, or nothing when none was made. */
export function PointList({ kind, label, items }: PointListProps) {
  const points = trimmed(items)
  if (points.length === 0) return null
  return (
    <DocSection
      label={label}
      count={points.length > 1 ? points.length : 0}
      tools={<CopyButton what={label.toLowerCase()} text={() => bulletText(points)} />}
    >
      <View role="list" style={styles.list}>
        {points.map((point, index) => (
          <View key={index} role="listitem" style={styles.row}>
            <View style={styles.markBox}>
              <Mark kind={kind} />
            </View>
            <AppText tone={kind === 'blocker' ? 'warn' : 'ink'} style={styles.point}>
              {point}
            </AppText>
          </View>
        ))}
      </View>
    </DocSection>
  )
}

function Mark({ kind }: { kind: PointKind }) {
  const { colors } = useTheme()
  if (kind === 'decided') {
    return <Icon name="checkmark" size={14} color={colors.okText} fallback="✓" />
  }
  return kind === 'blocker' ? (
    <View style={[styles.bar, { backgroundColor: colors.warnText }]} />
  ) : (
    <View style={[styles.ring, { borderColor: colors.brandText }]} />
  )
}

const styles = StyleSheet.create({
  list: { maxWidth: TEXT_MEASURE, gap: spacing.sm },
  row: { flexDirection: 'row', gap: spacing.sm },
  markBox: { width: 18, height: 22, alignItems: 'center', justifyContent: 'center' },
  bar: { width: 3, height: 14, borderRadius: 2 },
  ring: { width: 9, height: 9, borderRadius: 5, borderWidth: 2 },
  point: { flex: 1, minWidth: 0 },
})
