import { describeAuthError } from '@/auth/authErrors'
import {
  captureException,
  captureMessage,
  isExpectedError,
} from '@/foundations/reporting/reporting'

import { type Ask, ask as askMac, type MacShellReply } from './bridge'
import { shellMemory } from './shellMemory'
import type { TicketSignIn, TicketSignInResult } from './ticketSignIn'
import { forgetSignedOutHere, signedOutHereRemembered } from './windowFlags'

/** What the window shows while nobody is signed in to it. */
export type MacSignInView =
  /** "sign-in" offers the Mac app's way through the browser; "paused" waits for a press of Continue. */
  | { kind: 'checking' }
  | { kind: 'signing-in' | 'sign-in' | 'paused' | 'signed-out-here' }
  | { kind: 'failed'; reason: 'unavailable' | 'limited' | 'sign_in' | 'no_answer' | 'bind' }
  /** `finish`: a sign-in from the Mac needs the password to be complete. */
  | { kind: 'password'; finish: boolean }
  | { kind: 'second-factor'; email: string | null }

export type SignInFlowHandle = {
  ticketSignIn: TicketSignIn
  show: (view: MacSignInView) => void
  current: () => MacSignInView
  ask?: Ask
}

export const TICKET_SIGN_IN_TIMEOUT_MS = 20_000

export class MacSignInError extends Error {
  override name = 'MacSignInError'
}

export const offersPassword = (view: MacSignInView): boolean =>
  view.kind === 'sign-in' ||
  (view.kind === 'failed' && (view.reason === 'sign_in' || view.reason === 'no_answer'))

/** Where a signed-out window begins, by what ended its last session. */
export async function openSignedOut(flow: SignInFlowHandle): Promise<void> {
  const cause = shellMemory.signedOutCause()
  if (cause === 'signed_out_here') {
    flow.show({ kind: 'sign-in' })
    const macFollowed = await shellMemory.macSignOutConfirmed()
    if (!macFollowed && flow.current().kind === 'sign-in') flow.show({ kind: 'signed-out-here' })
  } else if (cause === 'bind_failed') {
    flow.show({ kind: 'failed', reason: 'bind' })
  } else if (shellMemory.takeAutomaticAttempt()) {
    await signInFromMac(flow)
  } else {
    await showMacChoice(flow)
  }
}

/** Looks how the Mac app stands, and offers what fits. */
export async function showMacChoice({ show, ask = askMac }: SignInFlowHandle): Promise<void> {
  show({ kind: 'checking' })
  show(choiceFor(await ask('status')))
}

function choiceFor(status: MacShellReply<'status'>): MacSignInView {
  if (status.ok && !status.signedIn) {
    forgetSignedOutHere()
    return { kind: 'sign-in' }
  }
  if (signedOutHereRemembered()) return { kind: 'signed-out-here' }
  if (!status.ok) return { kind: 'failed', reason: 'no_answer' }
  return { kind: status.canOpenWebSession ? 'paused' : 'sign-in' }
}

/** Signs the window in with the Mac app's account, without anything being typed. */
export async function signInFromMac(flow: SignInFlowHandle): Promise<void> {
  const { show, ask = askMac } = flow
  show({ kind: 'checking' })
  const status = await ask('status')
  if (!status.ok) return show({ kind: 'failed', reason: 'no_answer' })
  if (!status.signedIn || !status.canOpenWebSession) return show({ kind: 'sign-in' })

  show({ kind: 'signing-in' })
  const reply = await ask('ticket')
  if (reply.ok) return signInWithTicket(flow, reply.ticket)
  switch (reply.reason) {
    case 'not_signed_in':
    case 'old_link':
      return show({ kind: 'sign-in' })
    case 'unavailable':
    case 'limited':
      return show({ kind: 'failed', reason: reply.reason })
    default:
      failSignIn(flow, new MacSignInError(`the Mac gave no ticket: ${reply.reason}`))
  }
}

async function signInWithTicket(flow: SignInFlowHandle, ticket: string): Promise<void> {
  let isLate = false
  const watchdog = setTimeout(() => {
    isLate = true
    const seconds = TICKET_SIGN_IN_TIMEOUT_MS / 1000
    failSignIn(flow, new MacSignInError(`Clerk did not finish the ticket sign-in in ${seconds} s`))
  }, TICKET_SIGN_IN_TIMEOUT_MS)
  try {
    const result = await flow.ticketSignIn(ticket)
    if (isLate) return await discardLate(result)
    if (result.kind === 'second-factor') {
      shellMemory.noteTicketSignInWaiting(result.signInId)
      flow.show({ kind: 'second-factor', email: result.email })
    } else if (result.kind === 'unsupported') {
      finishWithPassword(flow, `the ticket sign-in stopped at status "${result.status}"`)
    } else {
      shellMemory.noteTicketSession(result.sessionId)
      const isActive = await result.activate()
      // An active session needs no view: the app leaves the sign-in.
      if (!isActive && !isLate) finishWithPassword(flow, 'the ticket session has a pending task')
    }
  } catch (error) {
    if (isLate) {
      console.warn(`[mac-shell] a late ticket sign-in failed: ${describeAuthError(error)}`)
    } else {
      failSignIn(flow, error)
    }
  } finally {
    clearTimeout(watchdog)
  }
}

function failSignIn({ show }: SignInFlowHandle, error: unknown): void {
  warnAndReport("sign-in with the Mac's ticket failed", error, 'mac_shell.ticket_sign_in')
  show({ kind: 'failed', reason: 'sign_in' })
}

function finishWithPassword({ show }: SignInFlowHandle, why: string): void {
  console.warn(`[mac-shell] ${why}: finishing with email and password`)
  captureMessage('mac_shell.ticket_needs_password')
  show({ kind: 'password', finish: true })
}

/** The window has given up on it, so nobody would know of this session. */
async function discardLate(result: TicketSignInResult): Promise<void> {
  console.warn(
    `[mac-shell] the ticket sign-in finished after the window gave up (${result.kind}): not used`,
  )
  if (result.kind !== 'complete') return
  try {
    await result.discard()
  } catch (error) {
    warnAndReport(
      'could not sign out the late ticket session',
      error,
      'mac_shell.discard_late_session',
    )
  }
}

/** The identity service's errors may quote an e-mail address, which `describeAuthError` leaves out. */
function warnAndReport(what: string, error: unknown, code: string): void {
  console.warn(`[mac-shell] ${what}: ${describeAuthError(error)}`)
  if (!isExpectedError(error)) captureException(error, code)
}
