import { StyleSheet, View } from 'react-native'

import type { Person } from '@/foundations/api/meetingRecords'
import { PressArea } from '@/ui/controls/PressArea'
import type { ContactAction } from '@/ui/handoff/contactActions'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { personDetailsRows } from './personDetailsRows'

export type PersonDetailsProps = {
  person: Person
  zone: string
  now: Date
  /** When the brief already says the two last met. */
  briefLastMetAt?: string | null
  onContact: (action: ContactAction) => void
  keepInTouch?: { value: string; onPress: () => void }
}

export function PersonDetails({
  person,
  zone,
  now,
  briefLastMetAt = null,
  onContact,
  keepInTouch,
}: PersonDetailsProps) {
  const rows = personDetailsRows(person, zone, now, briefLastMetAt)
  if (rows.length === 0 && !keepInTouch) {
    return (
      <AppText variant="small" tone="muted">
        No details yet.
      </AppText>
    )
  }
  return (
    <View>
      {rows.map(({ label, value, action }) => (
        <DetailLine
          key={label}
          label={label}
          value={value}
          role="link"
          onPress={action && (() => onContact(action))}
        />
      ))}
      {keepInTouch ? (
        <DetailLine
          label="Keep in touch"
          role="button"
          spoken={`Keep in touch: ${keepInTouch.value}. Change`}
          {...keepInTouch}
        />
      ) : null}
    </View>
  )
}

type DetailLineProps = {
  label: string
  value: string
  onPress?: () => void
  role?: 'link' | 'button'
  spoken?: string
}

export function DetailLine({ label, value, onPress, role, spoken }: DetailLineProps) {
  const { colors } = useTheme()
  const { compact, row } = useControlMetrics()
  const text = (
    <>
      <AppText variant="small" tone="muted" style={styles.label}>
        {label}
      </AppText>
      <AppText variant="small" tone={onPress ? 'orvo' : 'ink'} style={styles.value}>
        {value}
      </AppText>
    </>
  )
  const minHeight = compact ? row : hitSize
  // Centred while there is one line, and growing with more.
  const line = [styles.line, { minHeight, paddingVertical: (minHeight - LINE_HEIGHT) / 2 }]
  if (!onPress) return <View style={line}>{text}</View>
  return (
    <PressArea
      accessibilityRole={role}
      accessibilityLabel={spoken ?? `${label}: ${value}`}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        line,
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      {text}
    </PressArea>
  )
}

const LINE_HEIGHT = 20

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    gap: spacing.md,
    // The hover colour reaches a little beyond the text, which stays in line with the heading.
    marginHorizontal: -spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
  },
  label: { width: 104, flexShrink: 0 },
  // A long address breaks instead of running out of the window.
  value: { flex: 1, minWidth: 0 },
})
