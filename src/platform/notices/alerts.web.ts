import { leaveAllAlerts, queueAlert } from './alertQueue'
import type { ShowAlert } from './alerts.types'

// A browser has no alert that fits the app, so the page draws one: see the interface's alert host.
export const showAlert: ShowAlert = queueAlert

export const closeAlerts = leaveAllAlerts
