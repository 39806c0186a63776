import { useRouter } from 'expo-router'

import { Button } from '../controls/Button'
import { dismissModal, leaveLonePage } from './dismissModal'

/** Closes the modal page it stands on. */
export function CloseButton() {
  const router = useRouter()
  return <Button label="Close" onPress={() => dismissModal(router)} />
}

/** The way on from a page that a link opened, with nothing beneath it. */
export function GoToTodayButton() {
  const router = useRouter()
  return <Button label="Go to Today" variant="primary" onPress={() => leaveLonePage(router)} />
}
