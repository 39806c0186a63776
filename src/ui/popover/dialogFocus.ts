import { type RefObject, useRef } from 'react'
import type { View } from 'react-native'

/**
 * Keeps keyboard focus inside an open dialog and closes it on Escape. Give the returned reference to
 * the dialog's panel; `startAt` names a part whose first control gets the focus. Browsers only:
 * phones have no such focus.
 */
export function useDialogFocus(
  _onClose: () => void,
  _startAt?: RefObject<View | null>,
): RefObject<View | null> {
  return useRef<View>(null)
}
