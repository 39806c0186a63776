import { type ComponentType, useEffect, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import { ErrorView } from '@/ui/states/ErrorView'

import { Waiting } from '../Waiting'

type Pages = typeof import('./pages')
type Fetched = { is: 'on its way' } | { is: 'here'; pages: Pages } | { is: 'missing'; error: Error }

const fetched = createStore<Fetched | null>(null)

async function fetchPages() {
  const is = fetched.get()?.is
  if (is === 'here' || is === 'on its way') return
  fetched.set({ is: 'on its way' })
  try {
    fetched.set({ is: 'here', pages: await import('./pages') })
  } catch (cause) {
    logFailure('[app] could not load the other pages', cause, 'app.pages')
    fetched.set({ is: 'missing', error: new OrvoApiError('network', undefined, { cause }) })
  }
}

/**
 * A browser gets these pages once the first one is drawn, all together, so that they also open after the
 * connection is lost.
 */
export function useLaterPages() {
  useEffect(() => {
    void fetchPages()
    window.addEventListener('online', fetchPages)
    return () => window.removeEventListener('online', fetchPages)
  }, [])
}

/** Stands for a page until that is here. */
function later<Name extends keyof Pages>(name: Name): Pages[Name] {
  function LaterPage(props: object) {
    const state = useSyncExternalStore(fetched.subscribe, fetched.get)
    useEffect(() => void fetchPages(), [])
    if (state?.is === 'missing') return <ErrorView error={state.error} onRetry={fetchPages} />
    if (state?.is !== 'here') return <Waiting />
    const Page = state.pages[name] as ComponentType<object>
    return <Page {...props} />
  }
  return LaterPage as Pages[Name]
}

export const AddPersonScreen = later('AddPersonScreen')
export const CalendarsScreen = later('CalendarsScreen')
export const CallbackScreen = later('CallbackScreen')
export const CardEditScreen = later('CardEditScreen')
export const CardScreen = later('CardScreen')
export const DebriefPage = later('DebriefPage')
export const IdentitiesScreen = later('IdentitiesScreen')
export const ImportScreen = later('ImportScreen')
export const LanguagesScreen = later('LanguagesScreen')
export const LinkScreen = later('LinkScreen')
export const MacSignInScreen = later('MacSignInScreen')
export const MacsScreen = later('MacsScreen')
export const MemoryScreen = later('MemoryScreen')
export const PersonPage = later('PersonPage')
export const RecapPage = later('RecapPage')
export const RecordPage = later('RecordPage')
export const ScanScreen = later('ScanScreen')
export const SettingsScreen = later('SettingsScreen')
