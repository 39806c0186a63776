import { DebriefScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'
import { useAddressParts } from '@/shell/useAddressParts'

export default function DebriefScreenModal() {
  const { personId } = useAddressParts()
  return (
    <ModalRoute label="Debrief" records ownDismiss>
      <DebriefScreen personId={personId || undefined} />
    </ModalRoute>
  )
}
