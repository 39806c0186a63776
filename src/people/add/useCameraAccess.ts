import { useEffect, useState } from 'react'

import { logFailure } from '@/foundations/reporting/logFailure'
import { onForeground } from '@/platform/onForeground'
import { cameraPermission } from '@/platform/pictures/camera'
import type { CameraAccess } from '@/platform/pictures/camera.types'

/** Whether Orvo may use the camera. Coming back from the settings counts at once. */
export function useCameraAccess() {
  const [access, setAccess] = useState<CameraAccess | null>(null)
  const [asking, setAsking] = useState(false)
  const [failed, setFailed] = useState(false)

  useEffect(() => {
    const read = () =>
      void cameraPermission.read().then(
        // Some browsers cannot tell that they have been asked.
        (next) => setAccess((known) => (known === 'granted' && next === 'ask' ? known : next)),
        (error) => {
          logFailure('[scan] Camera permission failed', error, 'people.camera_permission')
          // Asking may still work.
          setAccess((known) => known ?? 'ask')
        },
      )
    read()
    return onForeground(read)
  }, [])

  async function ask() {
    setAsking(true)
    setFailed(false)
    try {
      setAccess(await cameraPermission.ask())
    } catch (error) {
      logFailure('[scan] Camera permission failed', error, 'people.camera_permission')
      setFailed(true)
    }
    setAsking(false)
  }

  return { access, ask: () => void ask(), asking, failed }
}
