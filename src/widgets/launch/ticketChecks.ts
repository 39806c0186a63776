import { AppState } from 'react-native'

/** After a start or a return a ticket is looked for this often, and for this long. */
export const TICKET_POLL_MS = 250
export const TICKET_WAIT_MS = 3000
/** At all other times. */
export const TICKET_IDLE_POLL_MS = 1500

const CHECKS_IN_BURST = Math.ceil(TICKET_WAIT_MS / TICKET_POLL_MS)

/**
 * Looks for tickets while the app is on screen; gives back how to stop. `check` answers whether there was
 * one, and may only act on it if it is told so.
 */
export function checkForTickets(
  check: (mayAct: boolean) => boolean,
  mayActAtStart: boolean,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isStopped = false

  function burst(mayActAtOnce: boolean) {
    clearTimeout(timer)
    next(CHECKS_IN_BURST, mayActAtOnce)
  }
  function next(remaining: number, mayAct: boolean) {
    if (isStopped) return
    const left = check(mayAct) ? 0 : Math.max(0, remaining - 1)
    timer = setTimeout(() => next(left, true), left > 0 ? TICKET_POLL_MS : TICKET_IDLE_POLL_MS)
  }

  if (AppState.currentState !== 'background') burst(mayActAtStart)
  const changes = AppState.addEventListener('change', (state) => {
    if (state === 'active') burst(true)
    else clearTimeout(timer)
  })
  return () => {
    isStopped = true
    clearTimeout(timer)
    changes.remove()
  }
}
