import { useState } from 'react'
import { Platform } from 'react-native'

import { sheetMotion } from '../sheet/SheetCloser'

/*
 * iOS never shows an alert, sheet or menu that is raised while another layer is still leaving the
 * screen. So there a dismissed layer stays mounted until the system has told that it is gone, and
 * what the person chose runs then. Elsewhere it runs at once.
 */

let afterwards: (() => void)[] = []
let patience: ReturnType<typeof setTimeout> | undefined

function runAfterwards() {
  clearTimeout(patience)
  const actions = afterwards
  afterwards = []
  for (const action of actions) action()
}

/** Call right after dismissing a menu or prompt from its store. */
export function onceLayerIsGone(action: () => void) {
  if (Platform.OS !== 'ios') return action()
  afterwards.push(action)
  clearTimeout(patience)
  patience = setTimeout(runAfterwards, sheetMotion.dismissWaitMs)
}

/** What a host has to draw for the current request of its store. */
export function useLayer<Request>(current: Request | null) {
  const [last, setLast] = useState(current)
  if (current && current !== last) setLast(current)
  return {
    request: current ?? (Platform.OS === 'ios' ? last : null),
    visible: current !== null,
    onGone() {
      setLast(null)
      runAfterwards()
    },
  }
}
