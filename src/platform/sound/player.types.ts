export type PlayerStatus = {
  loaded: boolean
  playing: boolean
  buffering: boolean
  /** The end was reached just now. */
  finished: boolean
  /** In seconds, as the player gives them: either may be missing or not finite. */
  position: number
  duration: number
  /** May quote the address that was played. */
  error: string | null
}

/** Plays sound from an address while it loads. */
export type StreamingPlayer = {
  /** Rejects when the system does not start; in browsers with "NotAllowedError" without a tap. */
  play(): Promise<void>
  pause(): void
  /** Resolves once the player is there. */
  seekTo(seconds: number): Promise<void>
  /** Ends the reports, the sound and the loading. */
  release(): void
}

/** Reports as often as asked, and whenever something changes. */
export type OpenPlayer = (
  address: string,
  intervalMs: number,
  onStatus: (status: PlayerStatus) => void,
) => StreamingPlayer
