import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { usePaneOpener } from '@/ui/navigation/panes/paneOpener'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { recordKey, type RecordReference } from '@/ui/navigation/records'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type PersonNameProps = {
  id: string
  name: string
  priority?: boolean
  /** The row's title, or one of the lines below it. */
  as?: 'title' | 'meta'
}

export function PersonName({ id, name, priority = false, as = 'title' }: PersonNameProps) {
  const { colors } = useTheme()
  const isTitle = as === 'title'
  return (
    <RowLink
      record={{ kind: 'person', id }}
      label={`${name}${priority ? ', Priority' : ''}. Opens their page`}
      text="bottom"
    >
      <AppText
        variant="small"
        tone={isTitle ? 'ink' : 'orvo'}
        numberOfLines={1}
        style={[styles.text, isTitle && styles.title]}
      >
        {name}
      </AppText>
      {priority ? <Icon name="star.fill" size={13} color={colors.warnText} fallback="★" /> : null}
    </RowLink>
  )
}

type MeetingLinkProps = {
  meetingId: string
  label: string
  muted?: boolean
  lines?: number
  /** The last line of its row, in small print. */
  quiet?: boolean
}

export function MeetingLink(link: MeetingLinkProps) {
  const { meetingId, label, muted = true, lines = 1, quiet = false } = link
  const { colors } = useTheme()
  return (
    <RowLink
      record={{ kind: 'recap', id: meetingId }}
      label={`${label.replace(/\.$/, '')}. Opens the recap`}
      text="top"
      style={lines > 1 ? undefined : quiet ? styles.atEnd : styles.inside}
    >
      <AppText
        variant={quiet ? 'caption' : 'small'}
        tone={muted ? 'muted' : 'inkSoft'}
        numberOfLines={lines}
        style={styles.text}
      >
        {label}
      </AppText>
      <Icon name="chevron.right" size={quiet ? 10 : 11} color={colors.muted} fallback="›" />
    </RowLink>
  )
}

type RowLinkProps = {
  record: RecordReference
  label: string
  /** Where the text stands in the touch area, so that two links in a row read as two lines. */
  text: 'top' | 'bottom'
  /** On touch layouts. */
  style?: ViewStyle
  children: ReactNode
}

function RowLink({ record, label, text, style, children }: RowLinkProps) {
  const { compact } = useControlMetrics()
  const { current, mark } = usePaneOpener(record)
  const openRecord = useOpenRecord()
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel={label}
      {...(current && Platform.OS === 'web' && { 'aria-current': 'page' })}
      dataSet={{ orvoRecord: recordKey(record) }}
      onPress={() => {
        mark()
        openRecord(record)
      }}
      style={({ pressed }) => [
        styles.link,
        !compact && styles.touchLink,
        !compact && [text === 'bottom' ? styles.atBottom : styles.atTop, style],
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.line}>{children}</View>
    </PressArea>
  )
}

type TextLinkProps = {
  label: string
  onPress: () => void
  accessibilityLabel: string
  muted?: boolean
  loading?: boolean
}

/** A small action that is only its words. */
export function TextLink(link: TextLinkProps) {
  const { label, onPress, accessibilityLabel, muted = false, loading = false } = link
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ disabled: loading, busy: loading }}
      disabled={loading}
      onPress={onPress}
      style={({ pressed }) => [
        styles.textLink,
        { minHeight: compact ? 28 : hitSize, minWidth: compact ? undefined : hitSize },
        (pressed || loading) && styles.pressed,
      ]}
    >
      <AppText variant="smallStrong" tone={muted ? 'muted' : 'orvo'}>
        {label}
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', maxWidth: '100%' },
  touchLink: { minWidth: hitSize, minHeight: hitSize },
  // The touch areas reach into the free space of their row, so that its lines stay together.
  atBottom: { justifyContent: 'flex-end', marginTop: -20 },
  atTop: { justifyContent: 'flex-start' },
  inside: { marginBottom: -12 },
  atEnd: { marginBottom: -20 },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  text: { flexShrink: 1 },
  title: { fontWeight: '600' },
  textLink: { justifyContent: 'center' },
  pressed: { opacity: 0.5 },
})
