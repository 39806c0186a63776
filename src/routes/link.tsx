import { useLocalSearchParams } from 'expo-router'

import { one } from '@/shell/addressParts'
import { LinkScreen } from '@/shell/later/laterPages'

export default function LinkRoute() {
  const { code } = useLocalSearchParams()
  return <LinkScreen code={one(code)} />
}
