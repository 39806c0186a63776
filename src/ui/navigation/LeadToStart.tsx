import { useFocusEffect, useRouter } from 'expo-router'

import { leaveForStart } from './dismissModal'

/** For an address that has no page of its own. */
export function LeadToStart() {
  const router = useRouter()
  useFocusEffect(() => leaveForStart(router))
  return null
}
