import { Camera, CameraView, type PermissionResponse } from 'expo-camera'
import { StyleSheet } from 'react-native'

import type { CameraAccess, CameraPermission, QrCamera as QrCameraView } from './camera.types'

const accessOf = ({ granted, canAskAgain }: PermissionResponse): CameraAccess =>
  granted ? 'granted' : canAskAgain ? 'ask' : 'denied'

export const cameraPermission: CameraPermission = {
  read: async () => accessOf(await Camera.getCameraPermissionsAsync()),
  ask: async () => accessOf(await Camera.requestCameraPermissionsAsync()),
}

export const QrCamera: QrCameraView = ({ onCode, onCannotStart }) => (
  <CameraView
    facing="back"
    barcodeScannerSettings={QR_ONLY}
    // Of a contact card Android's "data" is only the name; iOS has no "raw".
    onBarcodeScanned={({ data, raw }) => onCode(raw || data)}
    onMountError={onCannotStart}
    style={StyleSheet.absoluteFill}
  />
)

const QR_ONLY = { barcodeTypes: ['qr' as const] }
