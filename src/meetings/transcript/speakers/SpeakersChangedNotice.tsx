import { StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { SPEAKERS_CHANGED_WORDING as WORDING } from './speakerWording'

export type SpeakersChangedNoticeProps = {
  working: boolean
  disabled: boolean
  /** The sentence for the user of a rewrite that failed. */
  error: string | null
  onUpdate: () => void
}

/** After speakers got other names, the recap can be written again with them. */
export function SpeakersChangedNotice(notice: SpeakersChangedNoticeProps) {
  return (
    <View style={styles.notice}>
      <AppText variant="smallStrong" accessibilityLiveRegion="polite">
        {WORDING.title}
      </AppText>
      <AppText variant="small" tone="muted">
        {WORDING.body}
      </AppText>
      <Button
        label={notice.working ? WORDING.working : WORDING.button}
        block={false}
        disabled={notice.disabled}
        onPress={notice.onUpdate}
      />
      {notice.error === null ? null : <FailureLine>{notice.error}</FailureLine>}
    </View>
  )
}

const styles = StyleSheet.create({ notice: { gap: spacing.sm, alignItems: 'flex-start' } })
