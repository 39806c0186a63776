import { AddPersonScreen } from '@/shell/later/laterPages'
import { ModalRoute } from '@/shell/ModalRoute'

export default function AddPersonScreenModal() {
  return (
    <ModalRoute label="Add a person">
      <AddPersonScreen />
    </ModalRoute>
  )
}
