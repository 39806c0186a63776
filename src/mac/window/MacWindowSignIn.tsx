import { useClerk } from '@clerk/expo'
import { useSignIn } from '@clerk/expo/legacy'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { ActivityIndicator } from 'react-native'

import { AuthActions, AuthLink } from '@/auth/kit/AuthActions'
import { AuthLayout } from '@/auth/kit/AuthLayout'
import { AuthMessages } from '@/auth/kit/AuthMessages'
import { SignInScreen } from '@/auth/signIn/SignInScreen'
import { useSession } from '@/foundations/account/session'
import { onForeground } from '@/platform/onForeground'
import { Button } from '@/ui/controls/Button'
import { LoadingView } from '@/ui/states/LoadingView'
import { useTheme } from '@/ui/theme/useTheme'

import { ask } from './bridge'
import { MAC_WINDOW_WORDING as WORDING } from './macWindowWording'
import { devTicketSignIn } from './sampleMacShell'
import { shellMemory } from './shellMemory'
import {
  type MacSignInView,
  offersPassword,
  openSignedOut,
  showMacChoice,
  type SignInFlowHandle,
  signInFromMac,
} from './signInFlow'
import { clerkTicketSignIn, type TicketSignIn } from './ticketSignIn'

/** Signs people in to the window of the Mac companion, with the Mac app's own account if it can. */
export const MacWindowSignIn = () =>
  useSession().mode === 'clerk' ? (
    <ClerkMacWindowSignIn />
  ) : (
    <MacWindowSignInFlow ready ticketSignIn={devTicketSignIn} />
  )

export function ClerkMacWindowSignIn() {
  const { isLoaded, signIn, setActive } = useSignIn()
  const { client } = useClerk()
  const ticketSignIn: TicketSignIn = (ticket) =>
    isLoaded
      ? clerkTicketSignIn({ signIn, setActive, client })(ticket)
      : Promise.reject(new Error('The identity service has not loaded'))
  return <MacWindowSignInFlow ready={isLoaded} ticketSignIn={ticketSignIn} />
}

type FlowProps = { ready: boolean; ticketSignIn: TicketSignIn }

export function MacWindowSignInFlow({ ready, ticketSignIn }: FlowProps) {
  const [view, setView] = useState<MacSignInView>({ kind: 'checking' })
  const [browser, setBrowser] = useState<'closed' | 'opening' | 'opened' | 'failed'>('closed')
  const [hasSwitched] = useState(() => shellMemory.signedOutCause() === 'account_mismatch')

  // A step outlives a drawing of this screen, and must meet its latest state.
  const latest = useRef({ view, ticketSignIn })
  useEffect(() => {
    latest.current = { view, ticketSignIn }
  })
  const [flow] = useState<SignInFlowHandle>(() => ({
    ticketSignIn: (ticket) => latest.current.ticketSignIn(ticket),
    show: setView,
    current: () => latest.current.view,
  }))
  const hasStarted = useRef(false)
  useEffect(() => {
    if (!ready || hasStarted.current) return
    hasStarted.current = true
    void openSignedOut(flow)
  }, [ready, flow])

  const signInAgain = () => {
    setBrowser('closed')
    void signInFromMac(flow)
  }
  useWhenMacSignedIn(view.kind === 'sign-in' && browser === 'opened', signInAgain)

  async function openBrowser() {
    if (browser === 'opening') return
    setBrowser('opening')
    // Told to sign out only now, the Mac would sign out whoever has just signed in.
    if (!(await shellMemory.macSignOutConfirmed()) && !(await isMacSignedOut())) {
      setBrowser('closed')
      return setView({ kind: 'signed-out-here' })
    }
    const reply = await ask('start-sign-in')
    if (!reply.ok)
      console.warn(`[mac-shell] the Mac did not open the browser sign-in: ${reply.reason}`)
    setBrowser(reply.ok ? 'opened' : 'failed')
  }

  const back = { label: WORDING.back, onPress: () => void showMacChoice(flow) }
  switch (view.kind) {
    case 'checking':
      return <LoadingView label={WORDING.checking} />
    case 'password':
      return (
        <SignInScreen back={back} notice={view.finish ? WORDING.finishWithPassword : undefined} />
      )
    case 'second-factor':
      return (
        <SignInScreen
          back={back}
          resume={{ email: view.email, onSessionCreated: shellMemory.noteSecondFactorSession }}
        />
      )
  }

  const isOpening = browser === 'opening'
  const notice = hasSwitched ? WORDING.accountSwitch : null
  const page = pageOf(view, browser === 'opened')
  const press = view.kind === 'sign-in' ? () => void openBrowser() : signInAgain
  return (
    <AuthLayout
      title={page.title}
      subtitle={page.subtitle}
      onSubmit={page.button ? press : undefined}
    >
      <AuthMessages
        error={view.kind === 'sign-in' && browser === 'failed' ? WORDING.browserFailed : null}
        notice={page.notice ?? notice}
      />
      {page.button ? (
        <AuthActions>
          <Button
            label={page.button}
            variant="primary"
            size="large"
            loading={isOpening}
            onPress={press}
          />
          {offersPassword(view) ? (
            <AuthLink
              label={WORDING.usePassword}
              disabled={isOpening}
              onPress={() => setView({ kind: 'password', finish: false })}
            />
          ) : null}
        </AuthActions>
      ) : (
        <Working label={page.title} />
      )}
    </AuthLayout>
  )
}

type Page = { title: string; subtitle: string; button?: string; notice?: string }
type PageView =
  | { kind: 'signing-in' | 'sign-in' | 'paused' | 'signed-out-here' }
  | Extract<MacSignInView, { kind: 'failed' }>

function pageOf(view: PageView, browserOpened: boolean): Page {
  switch (view.kind) {
    case 'signing-in':
      return { title: WORDING.signingInTitle, subtitle: WORDING.signingInBody }
    case 'sign-in':
      return {
        title: WORDING.signInTitle,
        subtitle: WORDING.signInBody,
        button: WORDING.signIn,
        notice: browserOpened ? WORDING.browserOpened : undefined,
      }
    case 'paused':
      return {
        title: WORDING.pausedTitle,
        subtitle: WORDING.pausedBody,
        button: WORDING.continue,
      }
    case 'signed-out-here':
      return {
        title: WORDING.signedOutHereTitle,
        subtitle: WORDING.signedOutHereBody,
        button: WORDING.continue,
      }
    case 'failed':
      return {
        title: WORDING.failedTitle,
        subtitle: FAILURES[view.reason],
        button: WORDING.tryAgain,
      }
  }
}

const FAILURES: Record<Extract<MacSignInView, { kind: 'failed' }>['reason'], string> = {
  unavailable: WORDING.failedUnavailable,
  limited: WORDING.failedLimited,
  sign_in: WORDING.failedSignIn,
  no_answer: WORDING.failedNoAnswer,
  bind: WORDING.failedBind,
}

function Working({ label }: { label: string }) {
  const { colors } = useTheme()
  return (
    <ActivityIndicator
      color={colors.orvo}
      accessibilityRole="progressbar"
      accessibilityLabel={label}
    />
  )
}

/** By now people may have signed the Mac out themselves, as they were asked to. */
async function isMacSignedOut(): Promise<boolean> {
  const status = await ask('status')
  return status.ok && !status.signedIn
}

const MAC_STATUS_PAUSE_MS = 3000

/** The Mac app does not tell when the sign-in in the browser is done, so the window looks from time to time. */
function useWhenMacSignedIn(isWaiting: boolean, onSignedIn: () => void): void {
  const signedIn = useEffectEvent(onSignedIn)
  useEffect(() => {
    if (!isWaiting) return
    let isOver = false
    async function look() {
      // Until then it may still be the account that was signed out of here a moment ago.
      await shellMemory.macSignOutConfirmed()
      const status = await ask('status')
      if (isOver || !status.ok || !status.signedIn || !status.canOpenWebSession) return
      isOver = true
      signedIn()
    }
    const timer = setInterval(() => void look(), MAC_STATUS_PAUSE_MS)
    const stopListening = onForeground(() => void look())
    return () => {
      isOver = true
      clearInterval(timer)
      stopListening()
    }
  }, [isWaiting])
}
