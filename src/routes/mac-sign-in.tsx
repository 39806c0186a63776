import { useLocalSearchParams } from 'expo-router'

import { parseSignInParams } from '@/mac/signIn/signInRequest'
import { MacSignInScreen } from '@/shell/later/laterPages'

export default function MacSignInRoute() {
  return <MacSignInScreen request={parseSignInParams(useLocalSearchParams())} />
}
