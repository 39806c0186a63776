import { AccessibilityInfo } from 'react-native'

/** Has a screen reader say something that the screen shows in another way, or only for a moment. */
export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text)
