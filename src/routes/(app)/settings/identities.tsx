import { useLocalSearchParams } from 'expo-router'

import { IdentitiesScreen } from '@/shell/later/laterPages'

export default function IdentitiesRoute() {
  const { add } = useLocalSearchParams<{ add?: string }>()
  return <IdentitiesScreen startsAdding={add === '1'} />
}
