import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { RowMarks } from '../lists/ListRow'
import { Panel } from '../lists/Panel'
import { AppText, type TextTone } from '../text/AppText'
import { spacing } from '../theme/tokens'

type SettingsGroupProps = { title?: string; note?: string; children: ReactNode }

/** Rows and blocks that belong together, under their name. */
export function SettingsGroup({ title, note, children }: SettingsGroupProps) {
  return (
    <View style={styles.group}>
      {title ? <SettingsHeading>{title}</SettingsHeading> : null}
      <Panel rows>{children}</Panel>
      {note ? <SettingsNote>{note}</SettingsNote> : null}
    </View>
  )
}

/** The name of a group, also over settings that draw a panel of their own. */
export const SettingsHeading = ({ children }: { children: string }) => (
  <AppText variant="label" accessibilityRole="header" style={styles.inset}>
    {children}
  </AppText>
)

type SettingsNoteProps = { tone?: TextTone; children: ReactNode }

export const SettingsNote = ({ tone = 'muted', children }: SettingsNoteProps) => (
  <AppText variant="caption" tone={tone} style={styles.inset}>
    {children}
  </AppText>
)

type SettingsBlockProps = {
  /** A line parts it from the row before. */
  grouped?: boolean
  children: ReactNode
}

/** Free content inside a group: a text, a choice, buttons. */
export function SettingsBlock({ grouped = true, children }: SettingsBlockProps) {
  return (
    <View style={styles.block}>
      <RowMarks grouped={grouped} />
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  inset: { paddingHorizontal: spacing.lg },
  block: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md, gap: spacing.md },
})
