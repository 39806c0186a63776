import { ScanScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'

export default function ScanScreenModal() {
  return (
    <ModalRoute label="Scan a card" records>
      <ScanScreen />
    </ModalRoute>
  )
}
