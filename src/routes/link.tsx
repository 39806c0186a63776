import { useLocalSearchParams } from 'expo-router'

import { LinkScreen } from '@/shell/later/laterPages'

export default function LinkRoute() {
  const { code } = useLocalSearchParams()
  return <LinkScreen code={Array.isArray(code) ? code[0] : code} />
}
