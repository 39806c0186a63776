import { useLocalSearchParams } from 'expo-router'

import { RecapScreen } from '@/meetings/recap/RecapScreen'
import { PersonScreen } from '@/people/page/PersonScreen'

/** An address may name a thing twice; the first counts. */
const one = (value: string | string[] | undefined) => (Array.isArray(value) ? value[0] : value)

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
