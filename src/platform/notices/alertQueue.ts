import { createStore } from '@/foundations/createStore'

import type { AlertButton, ShowAlert } from './alerts.types'

/** Alerts that the page draws itself, oldest first; each waits until the one before is answered. */
export type PendingAlert = {
  id: number
  title: string
  message?: string
  buttons: readonly AlertButton[]
  onDismiss?: () => void
}

const pending = createStore<readonly PendingAlert[]>([])
let nextId = 1

export const queueAlert: ShowAlert = ({ title, message, buttons, onDismiss }) =>
  pending.set([
    ...pending.get(),
    {
      id: nextId++,
      title,
      message,
      buttons: buttons?.length ? buttons : [{ text: 'OK' }],
      onDismiss,
    },
  ])

export const currentAlert = (): PendingAlert | null => pending.get()[0] ?? null

export const subscribeAlerts = pending.subscribe

/** Ends an alert with the button pressed, or with none when the person left it. Answers once. */
export function answerAlert(alert: PendingAlert, button?: AlertButton) {
  if (!pending.get().includes(alert)) return
  // Gone first: what follows may raise an alert of its own.
  pending.set(pending.get().filter((other) => other !== alert))
  if (button) button.onPress?.()
  else alert.onDismiss?.()
}

/** Takes every alert away, as if the person had left each of them. */
export function leaveAllAlerts() {
  const left = pending.get()
  pending.set([])
  for (const alert of left) alert.onDismiss?.()
}
