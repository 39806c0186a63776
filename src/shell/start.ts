// First of all, so that the app's start time is the earliest there is.
import '@/widgets/appStart'
// Before the router reads the address: a calendar's sign-in comes back in it.
import '@/settings/calendars/capturedCallback'
// Before the router listens to the browser's back button.
import '@/ui/navigation/browserBack'
// Whatever fails from here on can be reported.
import '@/foundations/reporting/reporting'

import * as SplashScreen from 'expo-splash-screen'

import { logFailure } from '@/foundations/reporting/logFailure'
import { installMockMacShellFromUrl } from '@/mac/window/sampleMacShell'
import { withdrawLimitNotices } from '@/recording/recorder/limitNoticesAhead'
import { loadAppearancePreference } from '@/ui/theme/appearance'
import { endOrphanedLiveActivities } from '@/widgets/liveActivity'

const splashFailed = (what: string, error: unknown) =>
  logFailure(`[app] could not ${what} the splash screen`, error, 'app.splash')

export const hideSplash = (): void =>
  void SplashScreen.hideAsync().catch((error: unknown) => splashFailed('hide', error))

/** Runs once, as the root route loads. */
export function startApp(): void {
  installMockMacShellFromUrl()
  SplashScreen.preventAutoHideAsync().catch((error: unknown) => splashFailed('hold', error))
  endOrphanedLiveActivities()
  // A recording that was killed with the app would still be said to be near its limit, hours later.
  withdrawLimitNotices()
  void loadAppearancePreference()
}
