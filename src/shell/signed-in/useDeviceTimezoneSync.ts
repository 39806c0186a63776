import { useEffect, useRef } from 'react'

import { useMe } from '@/foundations/account/useMe'
import { useApi } from '@/foundations/api/backendContext'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException, isExpectedError } from '@/foundations/reporting/reporting'
import { deviceTimeZone } from '@/foundations/time/timeZones'
import { onForeground } from '@/platform/onForeground'

type Sent = { userId: string; sent: string; answered: string | null }

/** Keeps the account in the time zone its user is in. */
export function useDeviceTimezoneSync(): void {
  const api = useApi()
  const user = useMe().data?.user
  const userId = user?.id
  const accountZone = user?.timezone
  const underWay = useRef<string | null>(null)
  const last = useRef<Sent | null>(null)

  useEffect(() => {
    async function sync() {
      if (!userId || !accountZone || underWay.current === userId) return
      try {
        const zone = deviceTimeZone()
        if (!zone || zone === accountZone) return
        const { current } = last
        // The backend kept a zone of its own: asking again would change nothing.
        if (current?.userId === userId && current.sent === zone && current.answered === accountZone)
          return
        underWay.current = userId
        const answer = await api.updateMe({ timezone: zone })
        last.current = { userId, sent: zone, answered: answer.user.timezone ?? null }
      } catch (error) {
        console.warn(`[timezone] sync failed: ${describeError(error)}`)
        if (!isExpectedError(error)) captureException(error, 'timezone.sync')
      } finally {
        if (underWay.current === userId) underWay.current = null
      }
    }

    void sync()
    return onForeground(() => void sync())
  }, [api, userId, accountZone])
}
