import type { ReactNode } from 'react'

export type WebDialogProps = {
  /** What screen readers call it. */
  label: string
  children: ReactNode
  onClose?: () => void
  /** The content closes itself; the frame around it must not. */
  ownDismiss?: boolean
}
