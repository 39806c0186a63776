import { ImportScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'

export default function ImportScreenModal() {
  return (
    <ModalRoute label="Import a recording">
      <ImportScreen />
    </ModalRoute>
  )
}
