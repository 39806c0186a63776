/** What the view of a running recording outside the app is drawn from. */
export type ActivityProps = {
  title: string
  /** Where a clock that counts up has to start for it to show the recorded time. */
  timerStartMs: number
  /** Where that clock stands still; null while sound is recorded. */
  pausedAtMs: number | null
}

export type ActivityPress = {
  /** Which button. */
  target: string
  /** The activity it is on. */
  source: string
}

/**
 * What iPhones show of Orvo outside the app. All of it may throw or reject; an activity that is gone
 * does so with the code "ERR_LIVE_ACTIVITY_NOT_FOUND".
 */
export type HomeScreen = {
  /** Lets the widgets read their files again. */
  reloadWidgets(): void
  /** Puts one file in the place of another in a single step, so that a reader meets either of them. */
  replaceFile(from: string, to: string): void
  /** The activities there are, also those of earlier runs. */
  activityIds(): string[]
  /** Answers with the id of the new activity. */
  startActivity(props: ActivityProps, address: string, staleAtMs: number): string
  updateActivity(id: string, props: ActivityProps, staleAtMs: number): Promise<void>
  /** Leaves nothing of it on the screen. */
  endActivity(id: string): Promise<void>
  addListener(event: 'onPress', pressed: (press: ActivityPress) => void): { remove(): void }
}
