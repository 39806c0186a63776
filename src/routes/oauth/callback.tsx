import { useEffect } from 'react'

import { hideCallbackAddress } from '@/settings/calendars/capturedCallback'
import { CallbackScreen } from '@/shell/later/laterPages'
import { useAddressParts } from '@/shell/useAddressParts'

export default function CallbackRoute() {
  const { code, state, error } = useAddressParts()
  // Here, since the screen itself may have to be fetched first, or may never come.
  useEffect(hideCallbackAddress, [])
  return <CallbackScreen params={{ code, state, error }} />
}
