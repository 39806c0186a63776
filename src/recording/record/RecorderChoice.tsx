import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { Path, Svg } from '@/platform/svg'
import { PressArea } from '@/ui/controls/PressArea'
import { Segmented } from '@/ui/controls/Segmented'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  type Capture,
  RECORDER_WORDING,
  recorderChoiceLines,
  type RecorderPlace,
} from '../kit/recorderWording'

const OPTIONS: readonly { value: Capture; label: string }[] = [
  { value: 'in_person', label: RECORDER_WORDING.inPerson },
  { value: 'online', label: RECORDER_WORDING.online },
]

export type RecorderChoiceProps = {
  value: Capture
  onChange: (capture: Capture) => void
  place: RecorderPlace
  onUpload: () => void
  onDebrief: () => void
}

/** Tells what will be heard, and the ways for a conversation that cannot be recorded now. */
export function RecorderChoice(choice: RecorderChoiceProps) {
  const { value, onChange, place, onUpload, onDebrief } = choice
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const iconSize = compact ? 15 : 17
  return (
    <View style={styles.choice}>
      <Segmented
        accessibilityLabel={RECORDER_WORDING.choiceName}
        options={OPTIONS}
        value={value}
        onChange={onChange}
      />
      {recorderChoiceLines(value, place)?.map((line) => (
        <AppText key={line} variant="small" tone="muted">
          {line}
        </AppText>
      ))}
      <View style={styles.links}>
        <WayLink
          label={RECORDER_WORDING.uploadLink}
          hint={RECORDER_WORDING.uploadHint}
          icon={<Icon name="icloud.and.arrow.up" size={iconSize} color={colors.orvo} />}
          onPress={onUpload}
        />
        <WayLink
          label={RECORDER_WORDING.debriefLink}
          hint={RECORDER_WORDING.debriefHint}
          icon={<SpeechGlyph size={iconSize} color={colors.orvo} />}
          onPress={onDebrief}
        />
      </View>
    </View>
  )
}

type WayLinkProps = { label: string; hint: string; icon: ReactNode; onPress: () => void }

function WayLink({ label, hint, icon, onPress }: WayLinkProps) {
  const { colors } = useTheme()
  const { compact, heights } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel={label}
      accessibilityHint={hint}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.link,
        { minHeight: compact ? heights.sm : hitSize },
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      {icon}
      <AppText variant="smallStrong" tone="orvo" style={styles.linkText}>
        {label}
      </AppText>
    </PressArea>
  )
}

const SpeechGlyph = ({ size, color }: { size: number; color: string }) => (
  <View aria-hidden>
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none">
      <Path
        d="M4 6.5A2.5 2.5 0 0 1 6.5 4h11A2.5 2.5 0 0 1 20 6.5v7a2.5 2.5 0 0 1-2.5 2.5H10l-4.5 4v-4A2.5 2.5 0 0 1 4 13.5Z"
        stroke={color}
        strokeWidth={1.7}
        strokeLinejoin="round"
      />
    </Svg>
  </View>
)

const styles = StyleSheet.create({
  choice: { gap: spacing.sm },
  links: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.sm },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    maxWidth: '100%',
    marginLeft: -spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
  },
  linkText: { flexShrink: 1 },
})
