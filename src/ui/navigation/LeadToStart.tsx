import { useFocusEffect, useRouter } from 'expo-router'

import { leaveLonePage } from './dismissModal'

/** For an address that has no page of its own. */
export function LeadToStart() {
  const router = useRouter()
  useFocusEffect(() => leaveLonePage(router))
  return null
}
