import { useRef } from 'react'

import { useMe } from '@/foundations/account/useMe'
import { useApi } from '@/foundations/api/backendContext'
import { useBackgroundRun } from '@/foundations/background/useBackgroundRun'
import { logFailure } from '@/foundations/reporting/logFailure'
import { deviceTimeZone } from '@/foundations/time/timeZones'

type Sent = { userId: string; sent: string; answered: string | null }

/** Keeps the account in the time zone its user is in. */
export function useDeviceTimezoneSync(): void {
  const api = useApi()
  const user = useMe().data?.user
  const userId = user?.id
  const accountZone = user?.timezone
  const last = useRef<Sent | null>(null)

  async function sync() {
    if (!userId || !accountZone) return
    try {
      const zone = deviceTimeZone()
      if (!zone || zone === accountZone) return
      const { current } = last
      // The backend kept a zone of its own: asking again would change nothing.
      if (current?.userId === userId && current.sent === zone && current.answered === accountZone)
        return
      const answer = await api.updateMe({ timezone: zone })
      last.current = { userId, sent: zone, answered: answer.user.timezone ?? null }
    } catch (error) {
      logFailure('[timezone] sync failed', error, 'timezone.sync')
    }
  }
  useBackgroundRun(sync, `${userId} ${accountZone}`)
}
