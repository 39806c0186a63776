import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { SPEAKER_UPDATE_WORDING as WORDING } from './speakerWording'

export type SpeakerUpdateStatusProps = {
  updating: boolean
  /** The sentence for the user of a rewrite that failed. */
  error: string | null
  onRetry: () => void
}

/** How the rewrite goes that follows the answer to "Which speaker is you?". */
export function SpeakerUpdateStatus({ updating, error, onRetry }: SpeakerUpdateStatusProps) {
  const { colors } = useTheme()
  if (updating) {
    return (
      <View accessibilityLiveRegion="polite" style={styles.updating}>
        <ActivityIndicator size="small" color={colors.orvo} accessibilityLabel="Working" />
        <AppText variant="small" tone="muted">
          {WORDING.updating}
        </AppText>
      </View>
    )
  }
  if (error === null) return null
  return (
    <View style={styles.failed}>
      <FailureNote>{`${WORDING.failed} ${error}`.trim()}</FailureNote>
      <Button
        label={WORDING.tryAgain}
        accessibilityLabel="Update the recap again"
        block={false}
        onPress={onRetry}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  updating: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  failed: { gap: spacing.sm },
})
