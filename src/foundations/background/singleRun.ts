export type SingleRun = {
  /** Starts the work. Asked while it runs, it runs once more afterwards, however often it was asked. */
  run(): Promise<void>
  /** Starts nothing more, and is done when what runs has ended. */
  stop(): Promise<void>
}

/** Work that never runs twice at once. `work` handles its own failures; `isStopped` tells it to end early. */
export function createSingleRun(work: (isStopped: () => boolean) => Promise<void>): SingleRun {
  let current: Promise<void> | undefined
  let isAskedAgain = false
  let stopped = false

  async function runUntilQuiet() {
    try {
      do {
        isAskedAgain = false
        await work(() => stopped)
      } while (isAskedAgain && !stopped)
    } finally {
      current = undefined
    }
  }

  return {
    run() {
      if (stopped) return current ?? Promise.resolve()
      isAskedAgain = true
      return (current ??= runUntilQuiet())
    },
    async stop() {
      stopped = true
      // Whoever stops it wants quiet; how the last run went is its own matter.
      await current?.catch(() => {})
    },
  }
}
