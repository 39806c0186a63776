import { useLocalSearchParams } from 'expo-router'

import { one } from '@/shell/addressParts'
import { DebriefScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'

export default function DebriefScreenModal() {
  const { personId } = useLocalSearchParams()
  return (
    <ModalRoute label="Debrief" records ownDismiss>
      <DebriefScreen personId={one(personId) || undefined} />
    </ModalRoute>
  )
}
