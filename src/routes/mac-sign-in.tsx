import { useLocalSearchParams } from 'expo-router'

import { MacSignInScreen } from '@/shell/later/laterPages'
import { parseSignInParams } from '@/mac/signIn/signInRequest'

export default function MacSignInRoute() {
  return <MacSignInScreen request={parseSignInParams(useLocalSearchParams())} />
}
