import {
  forgetOtherSessionReports,
  forgetSessionReport,
  forgetSignedOutHere,
  markSessionToReport,
  rememberSignedOutHere,
  sessionNeedsReport,
  signedOutHereRemembered,
} from './windowFlags'

/** Why the window itself ended its session. */
export type EndingCause = 'signed_out_here' | 'bind_failed' | 'account_mismatch'
export type SignedOutCause = EndingCause | 'session_ended' | 'page_open' | 'signed_out_earlier'

/** Each of these allows one sign-in without a press. */
const AUTOMATIC: readonly SignedOutCause[] = ['page_open', 'session_ended', 'account_mismatch']

type PendingAnswer = { promise: Promise<boolean>; resolve: (signedOut: boolean) => void }

/** What has happened to the window's session since its page was loaded. */
export function createShellMemory() {
  const usedAttempts = new Set<SignedOutCause>()
  let wasSignedIn = false
  let ending: { cause: EndingCause; sessionId: string | null } | null = null
  let macSignOut: PendingAnswer | null = null
  let ticketSessionId: string | null = null
  let ticketSignInId: string | null = null
  let reportedSessionId: string | null = null
  let reportingSessionId: string | null = null
  let accountChecked = false

  function signedOutCause(): SignedOutCause {
    if (ending) return ending.cause
    if (wasSignedIn) return 'session_ended'
    return signedOutHereRemembered() ? 'signed_out_earlier' : 'page_open'
  }

  function noteTicketSession(sessionId: string) {
    // Whoever signs in with the Mac again has no sign-out to wait for.
    macSignOut?.resolve(true)
    ticketSessionId = sessionId
    ticketSignInId = null
    markSessionToReport(sessionId)
  }

  return {
    signedOutCause,
    /** Whether the window may sign in from the Mac by itself now. Using it up is part of asking. */
    takeAutomaticAttempt(): boolean {
      const cause = signedOutCause()
      if (!AUTOMATIC.includes(cause) || usedAttempts.has(cause)) return false
      usedAttempts.add(cause)
      return true
    },

    noteSignedIn(sessionId: string | null) {
      wasSignedIn = true
      if (ending && ending.sessionId !== sessionId) {
        ending = null
        macSignOut = null
      }
      if (!ending) forgetSignedOutHere()
      if (sessionId) forgetOtherSessionReports(sessionId)
    },
    noteSignOutRequested(sessionId: string | null) {
      ending = { cause: 'signed_out_here', sessionId }
      macSignOut = pendingAnswer()
      rememberSignedOutHere()
    },
    noteSignOutFailed() {
      macSignOut?.resolve(true)
      ending = null
      macSignOut = null
      forgetSignedOutHere()
    },
    /** Whether the Mac app signed out with the window. */
    noteMacSignOut(ok: boolean) {
      macSignOut?.resolve(ok)
      if (ok) forgetSignedOutHere()
    },
    macSignOutConfirmed: (): Promise<boolean> => macSignOut?.promise ?? Promise.resolve(true),
    noteWindowEnding(cause: EndingCause, sessionId: string | null) {
      ending = { cause, sessionId }
    },
    noteWindowEndFailed() {
      ending = null
    },

    noteTicketSession,
    /** The last session that a ticket of the Mac opened. */
    sessionFromMac: () => ticketSessionId,
    /** The identity service asks for an e-mailed code before the ticket's session is made. */
    noteTicketSignInWaiting(signInId: string | null) {
      ticketSignInId = signInId
    },
    noteSecondFactorSession(signInId: string | null, sessionId: string) {
      if (signInId !== null && signInId === ticketSignInId) noteTicketSession(sessionId)
    },
    /** Only sessions that came from the Mac app are reported back to it, each once at a time. */
    takeSessionToReport(sessionId: string): boolean {
      if (!sessionId || sessionId === reportedSessionId || sessionId === reportingSessionId)
        return false
      if (sessionId !== ticketSessionId && !sessionNeedsReport(sessionId)) return false
      reportingSessionId = sessionId
      return true
    },
    noteSessionReported(sessionId: string, ok: boolean) {
      if (reportingSessionId === sessionId) reportingSessionId = null
      if (!ok) return
      reportedSessionId = sessionId
      forgetSessionReport(sessionId)
    },
    isAccountChecked: () => accountChecked,
    takeAccountCheck(): boolean {
      const isFirst = !accountChecked
      accountChecked = true
      return isFirst
    },
  }
}

function pendingAnswer(): PendingAnswer {
  let resolve: PendingAnswer['resolve'] = () => {}
  const promise = new Promise<boolean>((settle) => (resolve = settle))
  return { promise, resolve }
}

export const shellMemory = createShellMemory()
