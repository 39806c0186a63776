import { useLocalSearchParams } from 'expo-router'
import { Platform } from 'react-native'

import { one } from '@/shell/addressParts'
import { RecordScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'
import { startsAtOnce } from '@/ui/navigation/openRecorder'

export default function RecordScreenModal() {
  const params = useLocalSearchParams()
  return (
    <ModalRoute label="Record" records ownDismiss>
      <RecordScreen
        personId={one(params.personId) || undefined}
        calendarEventId={one(params.calendarEventId) || undefined}
        capture={one(params.capture) === 'online' ? 'online' : 'in_person'}
        // Any page can link to an address of the browser, and a reload opens it once more. On phones only the
        // app itself opens this one.
        startsAtOnce={Platform.OS !== 'web' && startsAtOnce(params)}
      />
    </ModalRoute>
  )
}
