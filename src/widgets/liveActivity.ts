export type LiveActivity = {
  start(recording: { kind: 'meeting' | 'debrief'; startedAt: string }): void
  update(recording: { elapsedMs: number; paused: boolean }): void
  isRunning(): boolean
  end(): void
  /** Tells of a press on Stop outside the app; gives back how to stop listening. */
  onStopRequested(handler: () => void): () => void
}

/** No build shows a running recording outside the app yet, so nothing starts and nobody presses. */
export const liveActivity: LiveActivity = {
  start: () => {},
  update: () => {},
  isRunning: () => false,
  end: () => {},
  onStopRequested: () => () => {},
}

/** Ends what an earlier run may have left on the lock screen. */
export const endOrphanedLiveActivities = (): void => liveActivity.end()
