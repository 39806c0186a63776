import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { Button, type ButtonProps } from '@/ui/controls/Button'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { FailureAction, FailureCopy } from '../meetingProgress'

export type FailedMeetingProps = {
  copy: FailureCopy
  onRegenerate: () => void
  regenerating: boolean
  regenerateMessage: string | null
  onRetryTranscription: () => void
  retryingTranscription: boolean
  retryTranscriptionMessage: string | null
  onCheckAgain: () => void
  /** What there is to do beside trying again, such as hearing the recording. */
  children?: ReactNode
}

export function FailedMeeting(meeting: FailedMeetingProps) {
  const { copy, regenerateMessage, retryTranscriptionMessage, children } = meeting
  const { colors } = useTheme()
  const router = useRouter()
  const buttons: Record<FailureAction, ButtonProps | null> = {
    regenerate: {
      label: 'Try again',
      variant: 'primary',
      loading: meeting.regenerating,
      onPress: meeting.onRegenerate,
    },
    retry: {
      label: 'Try again',
      accessibilityLabel: 'Try transcribing this recording again',
      variant: 'primary',
      icon: 'arrow.clockwise',
      loading: meeting.retryingTranscription,
      onPress: meeting.onRetryTranscription,
    },
    consent: { label: 'Review AI processing', onPress: () => router.push('/card') },
    import: {
      label: 'Open Import',
      icon: 'icloud.and.arrow.up',
      onPress: () => router.push('/import'),
    },
    check: { label: 'Check again', onPress: meeting.onCheckAgain },
    none: null,
  }
  const button = buttons[copy.action]
  return (
    <View style={styles.view}>
      <View accessibilityRole="alert" style={styles.message}>
        <Icon name="exclamationmark.triangle.fill" size={28} color={colors.badText} fallback="!" />
        <AppText variant="bodyStrong" align="center">
          {copy.title}
        </AppText>
        <AppText tone="muted" align="center" style={styles.text}>
          {copy.body}
        </AppText>
      </View>
      {button ? (
        <View>
          <Button block={false} {...button} />
        </View>
      ) : null}
      {regenerateMessage ? (
        <Refusal>{`Could not start again. ${regenerateMessage}`}</Refusal>
      ) : null}
      {retryTranscriptionMessage ? <Refusal>{retryTranscriptionMessage}</Refusal> : null}
      {children ? <View style={styles.beneath}>{children}</View> : null}
    </View>
  )
}

const Refusal = ({ children }: { children: string }) => (
  <View style={styles.text}>
    <FailureNote>{children}</FailureNote>
  </View>
)

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xl },
  message: { alignItems: 'center', gap: spacing.sm },
  text: { maxWidth: TEXT_MEASURE * 0.75 },
  beneath: { alignSelf: 'stretch', marginTop: spacing.lg },
})
