import { useEffect, useState } from 'react'

import { useMe } from '@/foundations/account/useMe'

import { deviceTimeZone, isKnownTimeZone } from './timeZones'

export type UserZone = {
  zone: string
  source: 'user' | 'device'
  /** Why the device's zone stands in for the account's; null when it does not. */
  fallback: null | 'loading' | 'unknown_zone' | 'error'
  me: ReturnType<typeof useMe>
  reload: ReturnType<typeof useMe>['reload']
}

/** The zone in which the signed-in person reads their days. */
export function useUserZone(): UserZone {
  const me = useMe()
  const [deviceZone] = useState(deviceTimeZone)
  const accountZone = me.data?.user.timezone
  const isUsable = Boolean(accountZone) && isKnownTimeZone(accountZone!)

  useEffect(() => {
    if (accountZone && !isUsable) {
      console.warn(
        '[time] User.timezone is not a zone this phone knows; showing days in the phone zone',
      )
    }
  }, [accountZone, isUsable])

  if (accountZone && isUsable) {
    return { zone: accountZone, source: 'user', fallback: null, me, reload: me.reload }
  }
  const fallback = me.status === 'success' ? 'unknown_zone' : me.status
  return { zone: deviceZone, source: 'device', fallback, me, reload: me.reload }
}
