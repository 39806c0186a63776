/*
 * Says that the nudge cannot ring and offers a button that leads to turning notifications on.
 * `NudgeCard` takes its title from the same constant, so the note and the card keep the same
 * words.
 */
import { View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { turnOnNotifications } from '@/ui/handoff/turnOnNotifications'
import { Note } from '@/ui/states/Note'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'

export const NUDGE_DENIED = 'Notifications are off for Orvo, so the nudge cannot ring.'

export function NudgeDeniedNote() {
  const size = useRowButtonSize()
  return (
    <View style={{ gap: spacing.xs }}>
      <Note tone="bad" icon="bell.slash">
        {NUDGE_DENIED}
      </Note>
      <Button
        label="Open Settings"
        variant="ghost"
        size={size}
        block={false}
        onPress={() => void turnOnNotifications()}
      />
    </View>
  )
}
