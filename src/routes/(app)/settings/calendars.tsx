import { useLocalSearchParams } from 'expo-router'

import { CalendarsScreen } from '@/shell/later/laterPages'

export default function CalendarsRoute() {
  const { notice } = useLocalSearchParams<{ notice?: string }>()
  return <CalendarsScreen notice={notice} />
}
