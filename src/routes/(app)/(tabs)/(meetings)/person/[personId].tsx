import { useLocalSearchParams } from 'expo-router'

import { one } from '@/shell/addressParts'
import { PersonScreen } from '@/shell/later/laterPages'

export default function PersonRoute() {
  const { personId } = useLocalSearchParams()
  return <PersonScreen personId={one(personId) ?? ''} />
}
