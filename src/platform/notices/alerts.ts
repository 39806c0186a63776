import { Alert } from 'react-native'

import type { ShowAlert } from './alerts.types'

export const showAlert: ShowAlert = ({ title, message, buttons, onDismiss }) => {
  Alert.alert(title, message, buttons && [...buttons], { cancelable: true, onDismiss })
}

/** Only a page can take its alerts back; a phone's stay until they are answered. */
export const closeAlerts = (): void => {}
