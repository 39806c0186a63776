import { Asset } from 'expo-asset'
import { CameraView } from 'expo-camera'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import qrReader from 'zxing-wasm/reader/zxing_reader.wasm'

import type { CameraAccess, CameraPermission, QrCamera as QrCameraView } from './camera.types'

export const cameraPermission: CameraPermission = {
  async read() {
    if (!navigator.mediaDevices) return 'none'
    try {
      const { state } = await navigator.permissions.query({ name: 'camera' as PermissionName })
      return state === 'prompt' ? 'ask' : state
    } catch {
      // Some browsers cannot tell before they have asked.
      return 'ask'
    }
  },
  async ask() {
    if (!navigator.mediaDevices) return 'none'
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ video: true })
      stream.getTracks().forEach((track) => track.stop())
      return 'granted'
    } catch (error) {
      return refusalOf(error)
    }
  },
}

function refusalOf(error: unknown): CameraAccess {
  const name = error instanceof DOMException ? error.name : ''
  if (name === 'NotAllowedError') return 'denied'
  if (name === 'NotFoundError') return 'none'
  throw error
}

export const QrCamera: QrCameraView = ({ onCode, onCannotStart }) => {
  const [canRead, setCanRead] = useState(false)
  const cannotStart = useEffectEvent(onCannotStart)
  useEffect(() => {
    let isShown = true
    prepareReader().then(
      () => isShown && setCanRead(true),
      () => isShown && cannotStart(),
    )
    return () => {
      isShown = false
    }
  }, [])
  // The view keeps the first listener that it is given.
  const listener = useRef(onCode)
  useEffect(() => {
    listener.current = onCode
  })
  return canRead ? (
    <CameraView
      facing="back"
      barcodeScannerSettings={QR_ONLY}
      onBarcodeScanned={({ data }) => listener.current(data)}
      onMountError={onCannotStart}
      style={StyleSheet.absoluteFill}
    />
  ) : null
}

const QR_ONLY = { barcodeTypes: ['qr' as const] }

/**
 * Few browsers read QR codes by themselves. For the others the camera view takes a reader that would
 * fetch its program from a public host, so it gets the copy that comes with the app.
 */
async function prepareReader() {
  if (READS_BY_ITSELF) return
  // By the name that the camera view uses too: a second one would move both into the first download.
  const { prepareZXingModule, purgeZXingModule } = await import('barcode-detector')
  try {
    await prepareZXingModule({ overrides: OWN_COPY, fireImmediately: true })
  } catch (error) {
    // A failure is kept like a success, and the next try would only get it again.
    purgeZXingModule()
    throw error
  }
}

// Asked before the reader is loaded, which then stands in its place.
const READS_BY_ITSELF = 'BarcodeDetector' in globalThis
const OWN_COPY = { locateFile: () => Asset.fromModule(qrReader).uri }
