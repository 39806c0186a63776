import { Platform } from 'react-native'

import { RecordScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'
import { useAddressParts } from '@/shell/useAddressParts'
import { startsAtOnce } from '@/ui/navigation/openRecorder'

export default function RecordScreenModal() {
  const parts = useAddressParts()
  return (
    <ModalRoute label="Record" records ownDismiss>
      <RecordScreen
        personId={parts.personId || undefined}
        calendarEventId={parts.calendarEventId || undefined}
        capture={parts.capture === 'online' ? 'online' : 'in_person'}
        // Any page can link to an address of the browser, and a reload opens it once more. On phones only the
        // app itself opens this one.
        startsAtOnce={Platform.OS !== 'web' && startsAtOnce(parts)}
      />
    </ModalRoute>
  )
}
