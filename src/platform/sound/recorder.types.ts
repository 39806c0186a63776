export type RecorderReport =
  /** It ended the take by itself, or the person did so outside the app; the file is whole. */
  | { type: 'finished' }
  | { type: 'failed'; detail: string | null }
  /** iOS has restarted its audio; what was recorded up to then is in the file. */
  | { type: 'media_reset' }

export type RecorderReading = {
  /** How much sound there is, without pauses. Also right after the end. */
  recordedMs: number
  isRecording: boolean
  /** False once a take cannot go on any more. */
  canRecord: boolean
  /** The input level in dBFS; null when there is no reading. */
  levelDbfs: number | null
}

/** Records one take into one file. */
export type Recorder = {
  /** The address of the file; null when the recorder named none. */
  address: string | null
  /**
   * Begins, or goes on after a pause. `atMostMs` is how much more the recorder may take before it ends
   * by itself: Android stops the app's own timers as soon as another app is in front.
   */
  record(atMostMs?: number): void
  read(): RecorderReading
  /** Finishes the file and lets go of the microphone. Safe to call again; rejects if the file is not whole. */
  stop(): Promise<void>
  /** Lets go without finishing; for a take that never began or is thrown away. */
  release(): void
}

/** Gets the microphone ready. A recorder that failed is of no more use: prepare another. */
export type PrepareRecorder = (onReport: (report: RecorderReport) => void) => Promise<Recorder>

/** What the recorder writes, as uploads name it. The extension has its dot. */
export type RecordingFormat = { contentType: string; extension: string }
