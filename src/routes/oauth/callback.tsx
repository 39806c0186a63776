import { useLocalSearchParams } from 'expo-router'

import { CallbackScreen } from '@/shell/later/laterPages'

/** A link may name a thing twice; the first counts. */
const one = (value: string | string[] | undefined) => (Array.isArray(value) ? value[0] : value)

export default function CallbackRoute() {
  const { code, state, error } = useLocalSearchParams()
  return <CallbackScreen params={{ code: one(code), state: one(state), error: one(error) }} />
}
