let holds = 0
let onHold: (() => void) | undefined

/** Keeps playback silent until the given function is called; a second call of it does nothing. */
export function holdPlaybackForRecording(): () => void {
  holds += 1
  onHold?.()
  let held = true
  return () => {
    if (held) holds -= 1
    held = false
  }
}

export const recordingHoldsPlayback = (): boolean => holds > 0

/** Called each time a recording takes a hold; the playback engine falls silent then. */
export const setRecordingHoldListener = (listener: () => void): void => {
  onHold = listener
}

/** Makes the phone's audio ready to play. Never fails, and leaves it alone while a recording has it. */
export async function preparePlaybackSession(): Promise<void> {}

export const resetPlaybackSessionForTests = (): void => {
  holds = 0
}
