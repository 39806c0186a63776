import { useRouter } from 'expo-router'

import type { Fact } from '@/foundations/api/meetingRecords'
import { useRecordRoutes } from '@/ui/navigation/recordRoutes'

/** Opens the recap on the line in which a fact was said. */
export function useOpenFactInTranscript(): (fact: Fact) => void {
  const router = useRouter()
  const routes = useRecordRoutes()
  return ({ id, receipt }) =>
    router.push({
      pathname: routes.recap,
      params: { meetingId: receipt.meetingId, line: String(receipt.segmentIndex), fact: id },
    })
}
