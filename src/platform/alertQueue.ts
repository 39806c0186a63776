import type { AlertButton, ShowAlert } from './alerts.types'

/** Alerts that the page draws itself, oldest first; each waits until the one before is answered. */
export type PendingAlert = {
  id: number
  title: string
  message?: string
  buttons: readonly AlertButton[]
  onDismiss?: () => void
}

const listeners = new Set<() => void>()
let pending: readonly PendingAlert[] = []
let nextId = 1

function update(next: readonly PendingAlert[]) {
  pending = next
  for (const listener of [...listeners]) listener()
}

export const queueAlert: ShowAlert = ({ title, message, buttons, onDismiss }) =>
  update([
    ...pending,
    {
      id: nextId++,
      title,
      message,
      buttons: buttons?.length ? buttons : [{ text: 'OK' }],
      onDismiss,
    },
  ])

export const currentAlert = (): PendingAlert | null => pending[0] ?? null

export function subscribeAlerts(listener: () => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

/** Ends an alert with the button pressed, or with none when the person left it. Answers once. */
export function answerAlert(alert: PendingAlert, button?: AlertButton) {
  if (!pending.includes(alert)) return
  // Gone first: what follows may raise an alert of its own.
  update(pending.filter((other) => other !== alert))
  if (button) button.onPress?.()
  else alert.onDismiss?.()
}
