import type { WebDialogProps } from './WebDialog.types'

/** On a phone the route is the modal. */
export const WebDialog = ({ children }: WebDialogProps) => children
