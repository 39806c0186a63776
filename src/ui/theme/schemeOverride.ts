import { Appearance } from 'react-native'

import type { AppearancePreference } from './tokens'

/** Has keyboards, menus and other system parts follow the chosen appearance. */
export function overrideSystemScheme(preference: AppearancePreference): void {
  Appearance.setColorScheme(preference === 'system' ? 'unspecified' : preference)
}
