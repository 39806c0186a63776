import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Tone } from '@/foundations/words/chips'
import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { arrival } from '@/ui/focus/elements'
import type { ContactAction } from '@/ui/handoff/contactActions'
import { SMALL_SLOP } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { WhatsAppGlyph } from '@/ui/text/ContactGlyphs'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export const HEAD_AVATAR = 56

export type PersonHeadProps = {
  avatar: ReactNode
  name: string
  star: ReactNode
  /** Their role and company. */
  meta: string | null
  reminder: { label: string; tone: Tone } | null
  toolbar: ReactNode
}

export function PersonHead({ avatar, name, star, meta, reminder, toolbar }: PersonHeadProps) {
  return (
    <View style={styles.head}>
      <View style={styles.identity}>
        {avatar}
        <View style={styles.titles}>
          <View style={styles.nameLine}>
            <AppText
              variant="title"
              accessibilityRole="header"
              style={styles.breaking}
              {...arrival}
            >
              {name}
            </AppText>
            {star}
          </View>
          {meta || reminder ? (
            <View style={styles.metaLine}>
              {meta ? (
                <AppText variant="small" tone="muted" style={styles.breaking}>
                  {meta}
                </AppText>
              ) : null}
              {reminder ? <Chip label={reminder.label} tone={reminder.tone} /> : null}
            </View>
          ) : null}
        </View>
      </View>
      {toolbar}
    </View>
  )
}

export type PersonToolbarProps = {
  actions: readonly ContactAction[]
  onContact: (action: ContactAction) => void
  /** The controls that record a conversation with the person. */
  record: ReactNode
}

const ICONS = { email: 'envelope.fill', call: 'phone.fill', linkedin: 'link' } as const

export function PersonToolbar({ actions, onContact, record }: PersonToolbarProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const group = [styles.group, !compact && { paddingVertical: SMALL_SLOP }]
  return (
    <View accessibilityRole="toolbar" style={styles.toolbar}>
      {actions.length > 0 ? (
        <View style={group}>
          {actions.map((action) => (
            <Button
              key={action.kind}
              variant="quiet"
              size="small"
              block={false}
              label={action.label}
              accessibilityLabel={action.accessibilityLabel}
              icon={
                action.kind === 'whatsapp' ? (
                  <WhatsAppGlyph size={15} color={colors.inkSoft} />
                ) : (
                  ICONS[action.kind]
                )
              }
              onPress={() => onContact(action)}
            />
          ))}
        </View>
      ) : null}
      <View style={group}>{record}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.sm },
  identity: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  titles: { flex: 1, minWidth: 0 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  // One long word breaks rather than leave the page.
  breaking: { flexShrink: 1, minWidth: 0 },
  metaLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  toolbar: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  // A quiet button's text, not its invisible edge, lines up with the page.
  group: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -(spacing.sm + 2) },
})
