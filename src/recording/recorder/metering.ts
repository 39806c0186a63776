/** How often the recorder is read while a take is live. */
export const METERING_INTERVAL_MS = 250

export const WAVEFORM_BAR_COUNT = 28
export const WAVEFORM_FLOOR_DBFS = -60
export const WAVEFORM_CEILING_DBFS = -10

/** A metered level as the height of a waveform bar, from 0 to 1. */
export function levelFromDbfs(dbfs: number | null | undefined): number {
  if (typeof dbfs !== 'number' || !Number.isFinite(dbfs)) return 0
  const share = (dbfs - WAVEFORM_FLOOR_DBFS) / (WAVEFORM_CEILING_DBFS - WAVEFORM_FLOOR_DBFS)
  return Math.min(1, Math.max(0, share))
}

export const pushLevel = (
  levels: readonly number[],
  level: number,
  maximum = WAVEFORM_BAR_COUNT,
): number[] => [...levels, level].slice(-maximum)

/** A level from here on counts as speech. */
export const SPEECH_THRESHOLD_DBFS = -45
export const PROMPT_AFTER_SILENCE_MS = 3 * 60_000
export const AUTO_STOP_AFTER_SILENCE_MS = 10 * 60_000
/** Between samples this far apart nobody knows whether it was silent. */
export const MAX_SAMPLE_GAP_MS = 15_000

export type SilencePolicy = {
  speechThresholdDbfs: number
  promptAfterMs: number
  autoStopAfterMs: number
  maxSampleGapMs: number
}

export const DEFAULT_SILENCE_POLICY: SilencePolicy = {
  speechThresholdDbfs: SPEECH_THRESHOLD_DBFS,
  promptAfterMs: PROMPT_AFTER_SILENCE_MS,
  autoStopAfterMs: AUTO_STOP_AFTER_SILENCE_MS,
  maxSampleGapMs: MAX_SAMPLE_GAP_MS,
}

/** All times are recorded time, so a pause never counts as silence. */
export type SilenceState = {
  silenceSinceMs: number | null
  lastKnownAtMs: number | null
  promptOpen: boolean
  promptedThisStretch: boolean
}

export const initialSilenceState: SilenceState = {
  silenceSinceMs: null,
  lastKnownAtMs: null,
  promptOpen: false,
  promptedThisStretch: false,
}

export type SilenceAction = 'none' | 'prompt' | 'clear_prompt' | 'auto_stop'

export const isSpeech = (dbfs: number, policy = DEFAULT_SILENCE_POLICY): boolean =>
  dbfs >= policy.speechThresholdDbfs

/** Decides whether the meeting seems over: first people are asked, much later the take stops. */
export function evaluateSilence(
  state: SilenceState,
  sample: { atMs: number; dbfs: number | null | undefined },
  policy = DEFAULT_SILENCE_POLICY,
): { state: SilenceState; action: SilenceAction } {
  const { atMs, dbfs } = sample
  const { lastKnownAtMs } = state
  const unusable =
    typeof dbfs !== 'number' ||
    !Number.isFinite(dbfs) ||
    !Number.isFinite(atMs) ||
    (lastKnownAtMs !== null && atMs < lastKnownAtMs)
  if (unusable) return { state, action: 'none' }

  if (isSpeech(dbfs, policy)) {
    return {
      state: { ...initialSilenceState, lastKnownAtMs: atMs },
      action: state.promptOpen ? 'clear_prompt' : 'none',
    }
  }

  const wasAway = lastKnownAtMs !== null && atMs - lastKnownAtMs > policy.maxSampleGapMs
  const silenceSinceMs = wasAway ? atMs : (state.silenceSinceMs ?? atMs)
  const silent = { ...state, silenceSinceMs, lastKnownAtMs: atMs }
  const silentMs = atMs - silenceSinceMs
  if (silentMs >= policy.autoStopAfterMs) return { state: silent, action: 'auto_stop' }
  if (silentMs >= policy.promptAfterMs && !state.promptedThisStretch) {
    return { state: { ...silent, promptOpen: true, promptedThisStretch: true }, action: 'prompt' }
  }
  return { state: silent, action: 'none' }
}

/** "Keep recording" begins both waits again. */
export const acknowledgePrompt = (state: SilenceState, atMs: number): SilenceState => ({
  silenceSinceMs: state.silenceSinceMs === null ? null : atMs,
  lastKnownAtMs: state.lastKnownAtMs,
  promptOpen: false,
  promptedThisStretch: false,
})
