import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import type { SessionStatus } from '../../recorder/recorderState'
import { statusLabelFor } from '../recorderWording'
import { RecDot } from './RecorderHero'

export function SessionStatusLine({ status }: { status: SessionStatus }) {
  const label = statusLabelFor(status)
  if (!label) return null
  const isRecording = status.phase === 'recording'
  return (
    <View
      accessible
      accessibilityRole="text"
      accessibilityLabel={label}
      accessibilityLiveRegion="polite"
      style={styles.line}
    >
      {isRecording || status.phase === 'interrupted' ? <RecDot active={isRecording} /> : null}
      <AppText variant="smallStrong" tone={isRecording ? 'ink' : 'muted'}>
        {label}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing.sm },
})
