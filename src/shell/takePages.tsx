import { useLocalSearchParams } from 'expo-router'
import { Platform } from 'react-native'

import { DebriefScreen } from '@/recording/debrief/DebriefScreen'
import { RecordScreen } from '@/recording/record/RecordScreen'
import { startsAtOnce } from '@/ui/navigation/openRecorder'

import { one } from './addressParts'

export function RecordPage() {
  const params = useLocalSearchParams()
  return (
    <RecordScreen
      personId={one(params.personId) || undefined}
      calendarEventId={one(params.calendarEventId) || undefined}
      capture={one(params.capture) === 'online' ? 'online' : 'in_person'}
      // Any page can link to an address of the browser, and a reload opens it once more. On phones only the
      // app itself opens this one.
      startsAtOnce={Platform.OS !== 'web' && startsAtOnce(params)}
    />
  )
}

export function DebriefPage() {
  const { personId } = useLocalSearchParams()
  return <DebriefScreen personId={one(personId) || undefined} />
}
