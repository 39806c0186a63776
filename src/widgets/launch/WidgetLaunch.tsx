import { usePathname, useRouter } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'

import { useSession } from '@/foundations/account/session'
import { useIdentities } from '@/foundations/account/useIdentities'
import { openInTabs } from '@/foundations/heldPage'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { activeTakes } from '@/recording/store/activeTakes'
import { openRecorder } from '@/ui/navigation/openRecorder'
import { useOpenFromOutside } from '@/ui/navigation/useOpenFromOutside'

import { appStartedAtMs } from '../appStart'
import { liveActivity } from '../liveActivity'
import { pressOpenRecorder } from '../recordPresses'
import { widgetStore, type WidgetStore } from '../store/widgetStore'
import { decideLaunch, type LaunchRequest } from './launchDecision'
import { listenForLaunches } from './widgetLaunches'

/** Does what a home-screen widget asks for. */
export function WidgetLaunch({
  store,
  enabled = false,
  startedAtMs = appStartedAtMs(),
}: {
  store?: WidgetStore
  enabled?: boolean
  startedAtMs?: number
}) {
  return enabled ? (
    <WidgetLaunchOn store={store ?? widgetStore()} startedAtMs={startedAtMs} />
  ) : null
}

function WidgetLaunchOn({ store, startedAtMs }: { store: WidgetStore; startedAtMs: number }) {
  useWidgetLaunch(store, startedAtMs)
  return null
}

export function useWidgetLaunch(store: WidgetStore, startedAtMs: number): void {
  const router = useRouter()
  const pathname = usePathname()
  const openFromOutside = useOpenFromOutside()
  const { userId, isSignedIn } = useSession()
  const switchIdentity = useIdentitySwitch()

  function open(request: LaunchRequest) {
    const decision = decideLaunch(request, {
      signedIn: isSignedIn,
      pathname,
      recording: activeTakes().size > 0 || liveActivity.isRunning(),
    })
    switch (decision.open) {
      case 'record':
        return openFromOutside(() => openRecorder(router, undefined, undefined, 'now'))
      case 'press_recorder':
        return void pressOpenRecorder()
      case 'debrief':
        return openFromOutside(() => router.push('/debrief'))
      case 'card':
        if (decision.switchTo !== null) switchIdentity(decision.switchTo)
        return openFromOutside(() => openInTabs(router, '/card'))
    }
  }

  const account = useEffectEvent(() => userId)
  const asked = useEffectEvent(open)
  useEffect(
    () =>
      listenForLaunches({
        store,
        startedAtMs,
        account: () => account(),
        open: (request) => asked(request),
      }),
    [store, startedAtMs],
  )
}

/** Makes another identity the active one, as soon as it is known which ones there are. */
function useIdentitySwitch(): (identityId: string) => void {
  const { identities, active, query } = useIdentities()
  const { mutate } = useApiMutation('change identity', (api, identityId: string) =>
    api.setActiveIdentity(identityId),
  )
  const pending = useRef<string | null>(null)
  const isLoaded = query.status === 'success' && active !== undefined

  function switchNow() {
    const wanted = pending.current
    if (wanted === null || !isLoaded) return
    pending.current = null
    if (wanted !== active.id && identities.some(({ id }) => id === wanted)) void mutate(wanted)
  }
  const identitiesKnown = useEffectEvent(switchNow)
  useEffect(() => {
    if (isLoaded) identitiesKnown()
  }, [isLoaded])

  return (identityId) => {
    pending.current = identityId
    switchNow()
  }
}
