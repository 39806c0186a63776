import { StyleSheet, View } from 'react-native'

import { AppText, toneColor } from '../text/AppText'
import { Icon } from '../text/Icon'
import { spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

const TONES = {
  ok: { role: 'text', glyph: '✓' },
  bad: { role: 'alert', glyph: '!' },
  muted: { role: 'text', glyph: 'i' },
} as const

export type NoteProps = { tone?: keyof typeof TONES; icon?: string; children: string }

/** A line under a control or section: it failed, it worked, or it is worth knowing. */
export function Note({ tone = 'muted', icon, children }: NoteProps) {
  const { colors } = useTheme()
  const { role, glyph } = TONES[tone]
  return (
    <View accessibilityRole={role} style={styles.note}>
      {icon ? (
        <Icon name={icon} size={16} color={toneColor(colors, tone)} fallback={glyph} />
      ) : null}
      <AppText variant="small" tone={tone} style={styles.text}>
        {children}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.xs,
  },
  text: { flex: 1 },
})
