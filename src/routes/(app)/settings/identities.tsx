import { useLocalSearchParams } from 'expo-router'

import { IdentitiesScreen } from '@/card/identities/IdentitiesScreen'

export default function IdentitiesRoute() {
  const { add } = useLocalSearchParams<{ add?: string }>()
  return <IdentitiesScreen startsAdding={add === '1'} />
}
