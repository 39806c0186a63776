import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { UploadStep } from '../upload/uploadRules'

const STEP_WORDS: Record<UploadStep, string> = {
  preparing: 'Preparing the upload',
  sending: 'Uploading the recording',
  completing: 'Starting the recap',
  cleaning_up: 'Finishing up',
}

// Something to see from the first moment on.
const LEAST_SHOWN = 4
const SHOWN_WITHOUT_FRACTION = 15

export type ProgressPanelProps = { title: string | undefined; step?: UploadStep; fraction?: number }

export function ProgressPanel({ title, step, fraction }: ProgressPanelProps) {
  const { colors } = useTheme()
  const percent = fraction === undefined ? undefined : Math.round(fraction * 100)
  const shown = percent === undefined ? SHOWN_WITHOUT_FRACTION : Math.max(LEAST_SHOWN, percent)
  const words = step && STEP_WORDS[step]
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={title}
      accessibilityValue={{ min: 0, max: 100, ...(percent !== undefined && { now: percent }) }}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.panel}
    >
      <AppText variant="heading" align="center">
        {title}
      </AppText>
      {words ? (
        <AppText variant="small" tone="muted" align="center" style={styles.words}>
          {percent === undefined ? words : `${words} · ${percent}%`}
        </AppText>
      ) : null}
      <View style={[styles.track, { backgroundColor: colors.line }]}>
        <View style={[styles.fill, { backgroundColor: colors.orvo, width: `${shown}%` }]} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.xl },
  words: { fontVariant: ['tabular-nums'] },
  track: {
    width: '100%',
    maxWidth: 320,
    height: 4,
    marginTop: spacing.sm,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  fill: { height: '100%', borderRadius: radius.pill },
})
