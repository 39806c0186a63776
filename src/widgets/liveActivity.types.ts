import type { ActivityStart, ActivityState } from './activityRules'

/** Shows a running recording outside the app. */
export type LiveActivity = {
  start(recording: ActivityStart): void
  update(recording: ActivityState): void
  isRunning(): boolean
  end(): void
  /** Tells of a press on Stop outside the app; gives back how to stop listening. */
  onStopRequested(handler: () => void): () => void
}

export type LiveActivityController = LiveActivity & {
  /** Ends what earlier runs have left, unless a recording is shown. */
  endOrphans(): void
}
