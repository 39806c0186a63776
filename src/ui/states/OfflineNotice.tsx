import { useOfflineNotice } from '@/foundations/live/useOfflineNotice'

import { TopPill } from './TopPill'

/** A small pill over every screen while the app is offline. Belongs inside the live backend. */
export function OfflineNotice() {
  return useOfflineNotice() ? (
    <TopPill
      role="alert"
      text="Offline · changes send when you are back online"
      spoken="Offline. Orvo sends your changes when you are back online."
    />
  ) : null
}
