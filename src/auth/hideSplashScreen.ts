import * as SplashScreen from 'expo-splash-screen'

import { describeError } from '@/foundations/errors/errorTexts'

/** For screens that stand in for the app, which would otherwise uncover itself. */
export async function hideSplashScreen(): Promise<void> {
  try {
    await SplashScreen.hideAsync()
  } catch (failure) {
    console.warn(`[auth] could not hide the splash screen: ${describeError(failure)}`)
  }
}
