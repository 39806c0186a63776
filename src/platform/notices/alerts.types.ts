export type AlertButton = {
  text: string
  style?: 'default' | 'cancel' | 'destructive'
  onPress?: () => void
}

/**
 * Asks or tells something in front of everything else. Without buttons there is one, "OK".
 * `onDismiss` runs when the person leaves without pressing a button (Android's back, Escape).
 */
export type ShowAlert = (alert: {
  title: string
  message?: string
  buttons?: readonly AlertButton[]
  onDismiss?: () => void
}) => void
