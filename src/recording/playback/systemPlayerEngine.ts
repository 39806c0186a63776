import { openPlayer } from '@/platform/sound/player'

export const POSITION_INTERVAL_MS = 250

/** What the player of one link reports; positions and durations are usable numbers of seconds. */
export type EngineStatus = {
  loaded: boolean
  playing: boolean
  buffering: boolean
  position: number
  /** 0 while nothing tells it. */
  duration: number
  finished: boolean
  error: string | null
}

export type EngineCallbacks = {
  status: (status: EngineStatus) => void
  /** The system wants a tap before it lets anything sound. */
  blocked: () => void
}

/** The player of one link. */
export type PlayerEngine = {
  /** Settles once the player is there, or when something else has taken the place of this start. */
  startAt(seconds: number, play: boolean): Promise<void>
  play(): void
  pause(): void
  seekTo(seconds: number): Promise<void>
  release(): void
}

export type CreatePlayerEngine = (address: string, callbacks: EngineCallbacks) => PlayerEngine

const LINK = /\b(?:https?|blob|data|file):[^\s"')]*/gi

/** The address of a recording is a key to it, and players quote it in their messages. */
export const withoutLinks = (text: string): string => text.replace(LINK, '[link]')

const describe = (thrown: unknown) =>
  withoutLinks(
    thrown instanceof Error
      ? `${thrown.name}: ${thrown.message}`
      : `non-Error thrown: ${String(thrown)}`,
  )

type PendingStart = { seconds: number; play: boolean; done: Promise<void>; settle: () => void }

export const createSystemPlayerEngine: CreatePlayerEngine = (address, { status, blocked }) => {
  let released = false
  let hasLoaded = false
  let pending: PendingStart | null = null

  const player = openPlayer(address, POSITION_INTERVAL_MS, (report) => {
    if (released) return
    const error = report.error ? withoutLinks(report.error) : null
    const loaded = report.loaded && !error
    hasLoaded = loaded
    const start = pending
    if (start && loaded) {
      pending = null
      void seek(start.seconds).then(start.settle)
      if (start.play) play()
    }
    status({
      loaded,
      playing: report.playing,
      buffering: report.buffering,
      position: Number.isFinite(report.position) ? Math.max(0, report.position) : 0,
      duration: Number.isFinite(report.duration) ? Math.max(0, report.duration) : 0,
      finished: report.finished,
      error,
    })
  })

  async function seek(seconds: number): Promise<void> {
    try {
      await player.seekTo(seconds)
    } catch (thrown) {
      if (!released) console.warn(`[playback] seek failed: ${describe(thrown)}`)
    }
  }

  function play(): void {
    if (released) return
    player.play().catch((thrown: unknown) => {
      if (released) return
      if (thrown instanceof Error && thrown.name === 'NotAllowedError') {
        console.warn('[playback] the browser would not start audio without a tap; waiting for one')
        blocked()
      } else {
        console.warn(`[playback] play did not start: ${describe(thrown)}`)
      }
    })
  }

  function dropPendingStart(): void {
    pending?.settle()
    pending = null
  }

  return {
    startAt(seconds, playing) {
      if (released) return Promise.resolve()
      dropPendingStart()
      if (!hasLoaded) {
        let settle = () => {}
        const done = new Promise<void>((resolve) => (settle = resolve))
        pending = { seconds, play: playing, done, settle }
        return done
      }
      const done = seek(seconds)
      if (playing) play()
      return done
    },

    play,

    pause() {
      if (!released) player.pause()
    },

    seekTo(seconds) {
      if (released) return Promise.resolve()
      if (!pending) return seek(seconds)
      pending.seconds = seconds
      return pending.done
    },

    release() {
      if (released) return
      released = true
      dropPendingStart()
      try {
        player.release()
      } catch (thrown) {
        console.warn(`[playback] could not free the player: ${describe(thrown)}`)
      }
    },
  }
}
