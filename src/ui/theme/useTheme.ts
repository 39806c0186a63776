import { Platform } from 'react-native'

import { useColorScheme } from './appearance'
import { type ColorSet, type Scheme, colors } from './tokens'

export type Theme = { scheme: Scheme; colors: ColorSet }

const themes: Record<Scheme, Theme> = {
  light: { scheme: 'light', colors: colors.light },
  dark: { scheme: 'dark', colors: colors.dark },
}

export const useTheme = (): Theme => themes[useColorScheme()]

/** Lifts a floating element off the page. */
export const elevation = (set: ColorSet) => ({ boxShadow: set.shadow })

/** Whether people here work mainly with a mouse or trackpad. */
export const isPointerDevice =
  Platform.OS === 'web' &&
  typeof window !== 'undefined' &&
  typeof window.matchMedia === 'function' &&
  window.matchMedia('(pointer: fine)').matches
