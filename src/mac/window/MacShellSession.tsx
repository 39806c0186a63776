import {
  createContext,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useEffect,
  useState,
} from 'react'

import { SessionContext, type SessionValue, useSession } from '@/foundations/account/session'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureMessage } from '@/foundations/reporting/reporting'
import { isMacShell } from '@/platform/mac/macShell'

import { ask, askWithRetries, type MacShellReason } from './bridge'
import { type EndingCause, shellMemory } from './shellMemory'
import { forgetSessionReport } from './windowFlags'

export type MacWindowContext = {
  /** Signs this window out. The Mac app stays signed in. */
  endWindowSession: (cause: EndingCause) => Promise<void>
}

const MacWindow = createContext<MacWindowContext | null>(null)
/** Null outside the window of the Mac companion. */
export const useMacWindow = (): MacWindowContext | null => useContext(MacWindow)

/** Keeps the session of the Mac companion's window in step with the Mac app. */
export const MacShellSession = ({ children }: { children: ReactNode }) =>
  isMacShell() ? <MacWindowSession>{children}</MacWindowSession> : children

// The Mac app has decided, and asking again would change nothing.
const FINAL_REASONS: readonly MacShellReason[] = ['refused', 'unsupported', 'not_signed_in']
const isFinal = (reason: MacShellReason) => FINAL_REASONS.includes(reason)

/** The window's session as it is now, for work that outlives a drawing of the page. */
type Current = { sessionId: string | null; plainSignOut: () => Promise<void> }

function MacWindowSession({ children }: { children: ReactNode }) {
  const session = useSession()
  const { isSignedIn, sessionId, signOut: plainSignOut } = session
  const [current] = useState<Current>(() => ({ sessionId: null, plainSignOut }))
  useLayoutEffect(() => {
    Object.assign(current, { sessionId: isSignedIn ? sessionId : null, plainSignOut })
  })
  useEffect(() => {
    if (!isSignedIn) return
    shellMemory.noteSignedIn(sessionId)
    if (sessionId && shellMemory.takeSessionToReport(sessionId))
      void reportSession(current, sessionId)
  }, [current, isSignedIn, sessionId])

  const [window] = useState<MacWindowContext>(() => ({
    endWindowSession: (cause) => endWindow(current, cause),
  }))
  const inWindow: SessionValue = { ...session, signOut: () => signOutWithMac(session) }
  return (
    <MacWindow.Provider value={window}>
      <SessionContext.Provider value={inWindow}>{children}</SessionContext.Provider>
    </MacWindow.Provider>
  )
}

/** Lets the Mac app keep a session that came from it. A session that it does not keep must not stay. */
async function reportSession(current: Current, sessionId: string): Promise<void> {
  const isCurrent = () => current.sessionId === sessionId
  const reply = await askWithRetries(() => ask('session', { sessionId }), {
    isFinal,
    stillWanted: isCurrent,
  })
  shellMemory.noteSessionReported(sessionId, reply.ok)
  if (reply.ok || !isCurrent()) return
  const { reason } = reply
  console.warn(
    `[mac-shell] the Mac could not keep this session (${reason}): signing the window out`,
  )
  captureMessage('mac_shell.session_bind_failed', { tags: { reason } })
  await endWindow(current, 'bind_failed')
}

async function endWindow(current: Current, cause: EndingCause): Promise<void> {
  const { sessionId } = current
  shellMemory.noteWindowEnding(cause, sessionId)
  try {
    await current.plainSignOut()
    if (sessionId) forgetSessionReport(sessionId)
  } catch (error) {
    shellMemory.noteWindowEndFailed()
    logFailure(
      `[mac-shell] could not sign the window out (${cause})`,
      error,
      'mac_shell.end_window_session',
      { tags: { cause } },
    )
  }
}

/** A sign-out in the window signs the Mac app out too, or it would go on recording to the account. */
async function signOutWithMac({ sessionId, signOut }: SessionValue): Promise<void> {
  shellMemory.noteSignOutRequested(sessionId)
  try {
    await signOut()
  } catch (error) {
    shellMemory.noteSignOutFailed()
    throw error
  }
  if (sessionId) forgetSessionReport(sessionId)
  void tellMacSignedOut()
}

async function tellMacSignedOut(): Promise<void> {
  // Whoever has signed in with the Mac again meanwhile wants to keep it.
  const lastFromMac = shellMemory.sessionFromMac()
  const stillWanted = () => shellMemory.sessionFromMac() === lastFromMac
  const reply = await askWithRetries(() => ask('signed-out'), { isFinal, stillWanted })
  if (!stillWanted()) return
  const isSignedOut = reply.ok || reply.reason === 'not_signed_in'
  if (!isSignedOut) {
    const { reason } = reply
    console.warn(`[mac-shell] the Mac did not sign out with the window: ${reason}`)
    captureMessage('mac_shell.signed_out_refused', { tags: { reason } })
  }
  shellMemory.noteMacSignOut(isSignedOut)
}
