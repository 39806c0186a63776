import { useRouter } from 'expo-router'
import { useEffect, useState } from 'react'

import { useSession } from '@/foundations/account/session'
import { useApi } from '@/foundations/api/backendContext'
import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'
import { signInPlatform } from '@/platform/links/browserSignIn'
import { openLink } from '@/platform/links/links'
import { Button } from '@/ui/controls/Button'
import { MessagePage } from '@/ui/screen/MessagePage'

import { CALLBACK_WORDING } from './calendarWording'
import {
  APP_CALLBACK_URL,
  type CallbackParams,
  type CallbackPlan,
  planCallback,
} from './callbackRules'
import { capturedCallback, clearCapturedCallback } from './capturedCallback'
import { finishOnce } from './connectCalendar'
import { openCalendars } from './openCalendars'

const NOTHING: CallbackParams = {}

/** Where a calendar provider sends people back to. `params` is what the router read from the link. */
export function CallbackScreen({ params: routed }: { params: CallbackParams }) {
  const { isSignedIn, userId } = useSession()
  const [arrivedUnder] = useState(userId)
  const [arrived] = useState(() => capturedCallback() ?? routed)
  // A sign-in is never finished under another account than the one it arrived under.
  const params = userId === arrivedUnder ? arrived : NOTHING
  const plan = planCallback(params, { signedIn: isSignedIn, platform: signInPlatform })
  useEffect(() => {
    if (plan.kind !== 'finish') clearCapturedCallback()
  }, [plan.kind])

  if (plan.kind === 'finish') return <Finishing input={plan.input} />
  if (plan.kind === 'handoff') return <Handoff query={plan.query} />
  if (plan.kind === 'signed_out') {
    return (
      <MessagePage title={CALLBACK_WORDING.signedOutTitle} body={CALLBACK_WORDING.signedOutBody}>
        <SignInButton />
      </MessagePage>
    )
  }
  return (
    <MessagePage title={CALLBACK_WORDING.invalidTitle} body={CALLBACK_WORDING.invalidBody}>
      {isSignedIn ? <BackToCalendars /> : <SignInButton />}
    </MessagePage>
  )
}

type Finish = Extract<CallbackPlan, { kind: 'finish' }>

function Finishing({ input }: Pick<Finish, 'input'>) {
  const api = useApi()
  const [error, setError] = useState<unknown>(null)
  // The plan is made anew with each drawing; its sign-in stays the same.
  const { state, code, error: refusal } = input
  useEffect(() => {
    let isShown = true
    finishOnce(api, code ? { state, code } : { state, error: refusal }).then(
      (outcome) => {
        clearCapturedCallback()
        if (isShown) openCalendars(outcome === 'denied' ? 'denied' : undefined)
      },
      (failure: unknown) => {
        clearCapturedCallback()
        console.warn(`[calendar] could not finish connecting: ${describeError(failure)}`)
        if (isShown) setError(failure)
      },
    )
    return () => {
      isShown = false
    }
  }, [api, state, code, refusal])

  if (error === null) return <MessagePage title={CALLBACK_WORDING.working} busy />
  return (
    <MessagePage title={CALLBACK_WORDING.failedTitle} body={userMessageFor(error)}>
      <BackToCalendars />
    </MessagePage>
  )
}

const handedOff = new Set<string>()
// A device without the app does nothing, and the page says what to do.
const openApp = (query: string) => void openLink(`${APP_CALLBACK_URL}?${query}`).catch(() => {})

/** In a browser: the sign-in began in the app on this device, which alone can finish it. */
function Handoff({ query }: { query: string }) {
  useEffect(() => {
    if (handedOff.has(query)) return
    handedOff.add(query)
    openApp(query)
  }, [query])
  return (
    <MessagePage title={CALLBACK_WORDING.handoffTitle} body={CALLBACK_WORDING.handoffBody}>
      <Button
        label={CALLBACK_WORDING.handoffButton}
        variant="primary"
        block={false}
        onPress={() => openApp(query)}
      />
    </MessagePage>
  )
}

const BackToCalendars = () => (
  <Button
    label={CALLBACK_WORDING.back}
    variant="primary"
    block={false}
    onPress={() => openCalendars()}
  />
)

function SignInButton() {
  const router = useRouter()
  return (
    <Button
      label={CALLBACK_WORDING.signedOutButton}
      variant="primary"
      block={false}
      onPress={() => router.replace('/sign-in')}
    />
  )
}
