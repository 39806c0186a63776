import { useLocalSearchParams } from 'expo-router'
import { useEffect } from 'react'

import { hideCallbackAddress } from '@/settings/calendars/capturedCallback'
import { one } from '@/shell/addressParts'
import { CallbackScreen } from '@/shell/later/laterPages'

export default function CallbackRoute() {
  const { code, state, error } = useLocalSearchParams()
  // Here, since the screen itself may have to be fetched first, or may never come.
  useEffect(hideCallbackAddress, [])
  return <CallbackScreen params={{ code: one(code), state: one(state), error: one(error) }} />
}
