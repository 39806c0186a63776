import { MacSignInNotices } from '@/mac/links/MacSignInNotices'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { ReminderHealthBanner } from '@/reminders/ReminderHealthBanner'
import { DeviceZoneNote } from '@/ui/controls/DeviceZoneNote'
import { StaleNotice } from '@/ui/states/StaleNotice'

import { UpdateCard } from './UpdateCard'
import type { useToday } from './useToday'

/** What concerns the whole app; each shows only when it has something to say. */
export function TodayNotices({
  today: { query, userZone },
}: {
  today: ReturnType<typeof useToday>
}) {
  return (
    <>
      {query.status === 'error' && query.data ? <StaleNotice error={query.error} /> : null}
      <UpdateCard />
      <MacSignInNotices />
      <DeviceZoneNote userZone={userZone} />
      <ReminderHealthBanner />
      <PendingUploadsBanner />
    </>
  )
}
