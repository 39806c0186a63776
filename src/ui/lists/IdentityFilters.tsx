import { ScrollView, StyleSheet, View } from 'react-native'

import { useIdentities } from '@/foundations/account/useIdentities'

import { PressArea } from '../controls/PressArea'
import { useContentColumn } from '../layout/useContentColumn'
import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type IdentityFiltersProps = {
  /** None stands for all identities. */
  selectedId: string | undefined
  onSelect: (id: string | undefined) => void
}

const TRACK_INSET = spacing.xxs

/** Narrows a list to one of the person's identities; nothing for those who have only one. */
export function IdentityFilters({ selectedId, onSelect }: IdentityFiltersProps) {
  const { identities, switchable } = useIdentities()
  const { colors } = useTheme()
  const { wide, width } = useContentColumn('list')
  if (!switchable) return null
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.scroller, wide && { maxWidth: width }]}
    >
      <View style={[styles.track, { backgroundColor: colors.panel }]}>
        {[{ id: undefined, label: 'All' }, ...identities].map(({ id, label }) => (
          <Segment
            key={id ?? 'all'}
            label={label}
            selected={id === selectedId}
            onPress={() => onSelect(id)}
          />
        ))}
      </View>
    </ScrollView>
  )
}

type SegmentProps = { label: string; selected: boolean; onPress: () => void }

function Segment({ label, selected, onPress }: SegmentProps) {
  const { scheme, colors } = useTheme()
  const { compact } = useControlMetrics()
  const height = compact ? 28 : 32
  const band = compact ? 0 : (hitSize - height) / 2
  const lifted =
    scheme === 'dark'
      ? { backgroundColor: colors.selected }
      : { backgroundColor: colors.surface, borderColor: colors.line }
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={`Filter by ${label}`}
      accessibilityState={{ selected }}
      hitSlop={band ? { top: band, bottom: band } : undefined}
      onPress={onPress}
      style={({ hovered }) => [
        styles.segment,
        { minHeight: height - 2 * TRACK_INSET },
        selected ? lifted : hovered && { backgroundColor: colors.hover },
      ]}
    >
      <AppText
        variant={compact ? 'label' : 'small'}
        tone={selected ? 'ink' : 'muted'}
        numberOfLines={1}
        style={[{ fontWeight: selected ? '500' : '400' }, selected && { color: colors.ink }]}
      >
        {label}
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  scroller: { flexGrow: 0 },
  track: {
    flexDirection: 'row',
    gap: spacing.xxs,
    padding: TRACK_INSET,
    borderRadius: radius.md,
  },
  segment: {
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.sm,
  },
})
