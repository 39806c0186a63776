import { type ComponentType, useEffect, useState } from 'react'

import { logFailure } from '@/foundations/reporting/logFailure'

import { cancelWithAlert } from '../editorFailed'
import { GettingReady } from '../GettingReady'
import type { LogoCropScreenProps } from './LogoCropScreen'

/**
 * The crop screen, fetched on first use: what recognises its gestures is a fifth of all that a browser
 * would load to show Today.
 */
export function CropStepScreen(props: LogoCropScreenProps) {
  const [CropScreen, setCropScreen] = useState<ComponentType<LogoCropScreenProps> | null>(null)
  useEffect(() => {
    let isWanted = true
    import('./LogoCropScreen').then(
      ({ LogoCropScreen }) => {
        if (isWanted) setCropScreen(() => LogoCropScreen)
      },
      (error: unknown) => {
        logFailure('[logo] could not load the crop screen', error, 'logo.crop_screen')
        if (isWanted) cancelWithAlert()
      },
    )
    return () => {
      isWanted = false
    }
  }, [])
  return CropScreen ? <CropScreen {...props} /> : <GettingReady />
}
