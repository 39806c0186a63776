import { StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { LocalRecording } from '../store/recordingStore'
import { damagedLine, describePending } from './pendingWording'

const UPLOAD_ICON = 'icloud.and.arrow.up'

type RowActions = {
  disabled: boolean
  onRetry: (recording: LocalRecording) => void
  onDelete: (recording: LocalRecording) => void
}

export type PendingUploadsListProps = RowActions & {
  recordings: readonly LocalRecording[]
  problems: readonly string[]
}

export function PendingUploadsList({ recordings, problems, ...actions }: PendingUploadsListProps) {
  const { colors } = useTheme()
  if (recordings.length === 0 && problems.length === 0) return null
  return (
    <View style={styles.section}>
      <AppText variant="label">Waiting to upload</AppText>
      {recordings.map((recording, index) => (
        <View
          key={recording.id}
          style={index > 0 && [styles.apart, { borderTopColor: colors.line }]}
        >
          <PendingRow recording={recording} {...actions} />
        </View>
      ))}
      {problems.length > 0 ? (
        <AppText variant="caption" tone="bad">
          {damagedLine(problems.length)}
        </AppText>
      ) : null}
    </View>
  )
}

function PendingRow({
  recording,
  disabled,
  onRetry,
  onDelete,
}: RowActions & { recording: LocalRecording }) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const description = describePending(recording)
  const size = compact ? 'small' : 'regular'
  const buttonStyle = compact ? undefined : styles.half
  return (
    <View style={compact ? styles.line : styles.stacked}>
      <View style={[styles.description, compact && styles.half]}>
        <Icon name={UPLOAD_ICON} fallback="↑" size={18} color={colors.warnText} />
        <AppText variant="small" style={styles.text}>
          {description}
        </AppText>
      </View>
      <View style={styles.buttons}>
        <View style={buttonStyle}>
          <Button
            label="Upload now"
            icon={UPLOAD_ICON}
            size={size}
            disabled={disabled}
            accessibilityHint={description}
            onPress={() => onRetry(recording)}
          />
        </View>
        <View style={buttonStyle}>
          <Button
            label="Delete"
            variant="danger"
            size={size}
            disabled={disabled}
            accessibilityHint={description}
            onPress={() => onDelete(recording)}
          />
        </View>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  section: { gap: spacing.md },
  apart: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: spacing.md },
  stacked: { gap: spacing.sm },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  description: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  text: { flex: 1 },
  buttons: { flexDirection: 'row', gap: spacing.sm },
  half: { flex: 1 },
})
