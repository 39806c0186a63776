import { useLocalSearchParams } from 'expo-router'

import { CalendarsScreen } from '@/settings/calendars/CalendarsScreen'

export default function CalendarsRoute() {
  const { notice } = useLocalSearchParams<{ notice?: string }>()
  return <CalendarsScreen notice={notice} />
}
