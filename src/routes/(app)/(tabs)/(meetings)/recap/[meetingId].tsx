import { useLocalSearchParams } from 'expo-router'

import { one } from '@/shell/addressParts'
import { RecapScreen } from '@/shell/later/laterPages'

export default function RecapRoute() {
  const { meetingId, line, fact, stopped, tab } = useLocalSearchParams()
  return (
    <RecapScreen
      meetingId={one(meetingId) ?? ''}
      line={one(line)}
      fact={one(fact)}
      stopped={one(stopped)}
      tab={one(tab)}
    />
  )
}
