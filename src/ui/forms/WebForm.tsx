import type { WebFormProps } from './WebForm.types'

/** Makes a browser's form of its fields, sent by Enter; on a phone the keyboard does that itself. */
export const WebForm = ({ children }: WebFormProps) => children
