import { View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { Note } from '@/ui/states/Note'
import { spacing } from '@/ui/theme/tokens'

import { turnOnNotifications } from '../notifications/turnOnNotifications'
import { useTodayButtonSize } from '../TodayPage'

export const NUDGE_DENIED = 'Notifications are off for Orvo, so the nudge cannot ring.'

export function NudgeDeniedNote() {
  const size = useTodayButtonSize()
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
