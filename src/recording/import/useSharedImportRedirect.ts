import { usePathname, useRouter } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'

import { heldPage } from '@/foundations/heldPage'
import { onForeground } from '@/platform/onForeground'
import { isRecordingPath } from '@/ui/navigation/recordingPaths'
import { useOpenFromOutside } from '@/ui/navigation/useOpenFromOutside'

import { sweepPickerCopies } from './sharedFiles'
import { pendingShareKey } from './sharedItems'
import {
  dropPendingShares,
  readSharedRecording,
  sweepSharedContainer,
  sweepStagingDirectory,
} from './sharedRecording'

const IMPORT = '/import'

export const shouldOpenImport = (
  pathname: string,
  pendingKey: string | null,
  lastKey: string | null,
): boolean => pendingKey !== null && pendingKey !== lastKey && !isRecordingPath(pathname)

/** Opens the import screen when another app has shared something. */
export function useSharedImportRedirect(): void {
  const pathname = usePathname()
  const router = useRouter()
  const openFromOutside = useOpenFromOutside()
  const lastKey = useRef<string | null>(null)

  const check = useEffectEvent((trigger: 'route' | 'foreground') => {
    if (trigger === 'foreground' && pathname !== IMPORT) {
      sweepStagingDirectory(null)
      sweepPickerCopies(null)
    }
    const selection = readSharedRecording()
    if (selection.status === 'unavailable') return
    const key = pendingShareKey(selection)
    if (key === null) {
      lastKey.current = null
      if (trigger === 'foreground') sweepSharedContainer()
    } else if (!heldPage() && shouldOpenImport(pathname, key, lastKey.current)) {
      lastKey.current = key
      openFromOutside(() => router.push(IMPORT))
    }
  })

  useEffect(() => check('route'), [pathname])

  useEffect(() => {
    sweepStagingDirectory(null)
    const stopListening = onForeground(() => check('foreground'))
    return () => {
      stopListening()
      dropPendingShares()
    }
  }, [])
}
