import { useLocalSearchParams } from 'expo-router'

import { RecapScreen } from '@/meetings/recap/RecapScreen'
import { PersonScreen } from '@/people/page/PersonScreen'

import { one } from './addressParts'

export function RecapPage() {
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

export function PersonPage() {
  const { personId } = useLocalSearchParams()
  return <PersonScreen personId={one(personId) ?? ''} />
}
