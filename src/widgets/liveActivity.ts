import { homeScreen } from '@/platform/homeScreen'

import type { LiveActivityController } from './liveActivity.types'
import { createNativeLiveActivity } from './nativeLiveActivity'

export const noopLiveActivity: LiveActivityController = {
  start: () => {},
  update: () => {},
  isRunning: () => false,
  end: () => {},
  onStopRequested: () => () => {},
  endOrphans: () => {},
}

export const liveActivity: LiveActivityController = homeScreen
  ? createNativeLiveActivity(homeScreen)
  : noopLiveActivity

/** Ends what an earlier run may have left on the lock screen. */
export const endOrphanedLiveActivities = (): void => liveActivity.endOrphans()
