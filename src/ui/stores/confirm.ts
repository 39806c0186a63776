import { showAlert } from '@/platform/notices/alerts'

export type Question = {
  title: string
  message: string
  cancel?: string
  destructive: string
  onConfirm: () => void
  /** However the question is left without a yes. */
  onCancel?: () => void
}

/** Asks before something is lost. */
export function confirm(question: Question): void {
  const { title, message, cancel = 'Cancel', destructive, onConfirm, onCancel } = question
  showAlert({
    title,
    message,
    buttons: [
      { text: cancel, style: 'cancel', onPress: onCancel },
      { text: destructive, style: 'destructive', onPress: onConfirm },
    ],
    onDismiss: onCancel,
  })
}
