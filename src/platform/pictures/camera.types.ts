import type { ReactNode } from 'react'

/** "ask": the system would still show its question. "none": there is no camera to use. */
export type CameraAccess = 'granted' | 'ask' | 'denied' | 'none'

export type CameraPermission = {
  /** Never asks the user. */
  read(): Promise<CameraAccess>
  ask(): Promise<CameraAccess>
}

export type QrCameraProps = {
  /** Hears the text of each QR code, again and again while it is in view. */
  onCode: (text: string) => void
  /** The camera, or the reader of its codes, does not start. */
  onCannotStart: () => void
}

/** The view of the back camera. It fills its parent, and takes no pictures. */
export type QrCamera = (props: QrCameraProps) => ReactNode
