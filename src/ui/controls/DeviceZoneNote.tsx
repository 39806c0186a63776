import { Platform } from 'react-native'

import type { UserZone } from '@/foundations/time/useUserZone'
import { deviceName } from '@/foundations/words/deviceWords'

import { AppText } from '../text/AppText'

/** Says so when the days on a screen are reckoned in this device's time zone. */
export function DeviceZoneNote({ userZone }: { userZone: UserZone }) {
  if (userZone.source === 'user' || userZone.fallback === 'loading') return null
  const device = deviceName(Platform.OS)
  const reason =
    userZone.fallback === 'error'
      ? 'could not be loaded. Pull down to try again.'
      : `is not one this ${device} knows.`
  return (
    <AppText variant="caption" tone="muted" accessibilityRole="text">
      {`Days are shown in this ${device}'s time zone: your account's ${reason}`}
    </AppText>
  )
}
