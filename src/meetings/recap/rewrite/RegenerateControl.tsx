import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { ToolbarButton } from '@/ui/controls/ToolbarButton'
import { type Anchor, anchorOf, Popover } from '@/ui/popover/Popover'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, rowHeights, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type RecapLanguage, REGENERATE_WORDING as WORDING } from './rewriteWording'

export type RegenerateControlProps = {
  /** The language that the recap is written in. */
  current: RecapLanguage
  running: boolean
  onWriteAgain: (language: RecapLanguage | null) => void
  onAddFeedback: (language: RecapLanguage | null) => void
}

const LABEL = 'Regenerate the recap'
const LANGUAGES = Object.keys(WORDING.languages) as RecapLanguage[]

/** Beside the summary: has it written again, in another language or with feedback. */
export function RegenerateControl(control: RegenerateControlProps) {
  const { current, running, onWriteAgain, onAddFeedback } = control
  const { colors } = useTheme()
  const button = useRef<View>(null)
  const [opened, setOpened] = useState<{ anchor: Anchor | null } | null>(null)
  const [chosen, setChosen] = useState<RecapLanguage | null>(null)
  const isOther = chosen !== null && chosen !== current
  const rule = <View style={[styles.rule, { backgroundColor: colors.line }]} />

  const closeAnd = (next: (language: RecapLanguage | null) => void) => () => {
    setOpened(null)
    next(chosen)
  }

  return (
    <>
      <ToolbarButton
        ref={button}
        icon="arrow.clockwise"
        label={WORDING.button}
        accessibilityLabel={LABEL}
        accessibilityState={{ expanded: opened !== null }}
        active={opened !== null}
        disabled={running}
        onPress={() => setOpened({ anchor: anchorOf(button) })}
      />
      {opened ? (
        <Popover
          anchor={opened.anchor}
          width={264}
          estimatedHeight={260}
          accessibilityLabel={LABEL}
          onClose={() => setOpened(null)}
        >
          <MenuLine
            label={isOther ? WORDING.writeAgainIn(WORDING.languages[chosen]) : WORDING.writeAgain}
            icon="arrow.clockwise"
            strong
            onPress={closeAnd(onWriteAgain)}
          />
          {rule}
          <AppText variant="caption" tone="muted" accessibilityRole="header" style={styles.heading}>
            {WORDING.languageHeading}
          </AppText>
          <View accessibilityRole="radiogroup" accessibilityLabel={WORDING.languageHeading}>
            {LANGUAGES.map((language) => (
              <MenuLine
                key={language}
                label={WORDING.languages[language]}
                checked={language === (chosen ?? current)}
                onPress={() => setChosen(language)}
              />
            ))}
          </View>
          {rule}
          <MenuLine label={WORDING.addFeedback} icon="pencil" onPress={closeAnd(onAddFeedback)} />
        </Popover>
      ) : null}
    </>
  )
}

type MenuLineProps = {
  label: string
  onPress: () => void
  icon?: string
  strong?: boolean
  /** Given for one of several choices. */
  checked?: boolean
}

function MenuLine({ label, onPress, icon, strong = false, checked }: MenuLineProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const [focused, setFocused] = useState(false)
  const mark = checked ? 'checkmark' : icon
  return (
    <PressArea
      accessibilityRole={checked === undefined ? 'button' : 'radio'}
      accessibilityLabel={label}
      accessibilityState={checked === undefined ? undefined : { checked }}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.line,
        { minHeight: compact ? rowHeights.pointer : hitSize },
        (pressed || hovered || focused) && { backgroundColor: colors.hover },
      ]}
    >
      <View style={styles.mark}>
        {mark ? (
          <Icon name={mark} size={15} color={checked ? colors.orvo : colors.muted} fallback="✓" />
        ) : null}
      </View>
      <AppText variant="small" style={strong && styles.strong}>
        {label}
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  rule: { height: 1, marginVertical: spacing.xs, marginHorizontal: spacing.sm },
  heading: { paddingHorizontal: spacing.sm, paddingVertical: spacing.xs },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
  mark: { width: 18, alignItems: 'center' },
  strong: { fontWeight: '500' },
})
