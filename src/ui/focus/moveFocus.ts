import { AccessibilityInfo, Platform, type View } from 'react-native'

/** Takes keyboards and screen readers to a control, as when the one they were on has gone. */
export function moveFocus(control: View): void {
  if (Platform.OS === 'web') (control as unknown as HTMLElement).focus({ preventScroll: true })
  else AccessibilityInfo.sendAccessibilityEvent(control, 'focus')
}
