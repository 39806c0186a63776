import { useState } from 'react'

/** Does the work it is given, and drops what is asked for meanwhile. */
export type OneAtATime = (work: () => Promise<unknown>) => Promise<void>

/** For presses: a second one can come before the first has switched its button off. */
export const useOneAtATime = (): OneAtATime => useState(oneAtATime)[0]

function oneAtATime(): OneAtATime {
  let isRunning = false
  return async (work) => {
    if (isRunning) return
    isRunning = true
    try {
      await work()
    } finally {
      isRunning = false
    }
  }
}
