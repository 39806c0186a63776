import { useRouter } from 'expo-router'
import { type ComponentType, type ReactNode, useEffect, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import { Button } from '@/ui/controls/Button'
import { dismissModal } from '@/ui/navigation/dismissModal'
import { Screen } from '@/ui/screen/Screen'
import { ErrorView } from '@/ui/states/ErrorView'

import { Waiting } from '../Waiting'

type Pages = typeof import('./pages')
type Fetched = { is: 'on its way' } | { is: 'here'; pages: Pages } | { is: 'missing'; error: Error }

const RETRY_MS = 10_000

const fetched = createStore<Fetched | null>(null)
let isFetching = false
let retry: ReturnType<typeof setTimeout> | undefined

const isHere = () => fetched.get()?.is === 'here'

/** Fetches them in sight of whoever waits for one. */
function fetchPages() {
  if (isHere()) return
  fetched.set({ is: 'on its way' })
  void fetchQuietly()
}

async function fetchQuietly() {
  if (isFetching || isHere()) return
  isFetching = true
  clearTimeout(retry)
  try {
    fetched.set({ is: 'here', pages: await import('./pages') })
  } catch (cause) {
    // Nobody may ask for one before the connection is gone for good, and then a recording needs them.
    retry = setTimeout(fetchQuietly, RETRY_MS)
    if (fetched.get()?.is === 'missing') return
    logFailure('[app] could not load the other pages', cause, 'app.pages')
    fetched.set({ is: 'missing', error: new OrvoApiError('network', undefined, { cause }) })
  } finally {
    isFetching = false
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

type Place = { inDialog?: boolean }

/** Stands for a page until that is here. */
function later<Name extends keyof Pages>(name: Name, { inDialog }: Place = {}): Pages[Name] {
  function LaterPage(props: object) {
    const state = useSyncExternalStore(fetched.subscribe, fetched.get)
    useEffect(fetchPages, [])
    if (state?.is === 'missing') {
      const failure = <ErrorView error={state.error} onRetry={fetchPages} />
      return inDialog ? (
        <DialogPage>
          {failure}
          <CloseButton />
        </DialogPage>
      ) : (
        failure
      )
    }
    if (state?.is !== 'here') {
      return inDialog ? (
        <DialogPage>
          <Waiting>
            <CloseButton />
          </Waiting>
        </DialogPage>
      ) : (
        <Waiting />
      )
    }
    const Page = state.pages[name] as ComponentType<object>
    return <Page {...props} />
  }
  return LaterPage as Pages[Name]
}

const DialogPage = ({ children }: { children: ReactNode }) => (
  <Screen scroll={false} edges={['top', 'bottom']}>
    {children}
  </Screen>
)

/** A dialog fills a narrow window, and its own way to close it is not here either. */
function CloseButton() {
  const router = useRouter()
  return <Button label="Close" variant="ghost" onPress={() => dismissModal(router)} />
}

export const AddPersonScreen = later('AddPersonScreen', { inDialog: true })
export const CalendarsScreen = later('CalendarsScreen')
export const CallbackScreen = later('CallbackScreen')
export const CardEditScreen = later('CardEditScreen')
export const CardScreen = later('CardScreen')
export const DebriefScreen = later('DebriefScreen', { inDialog: true })
export const IdentitiesScreen = later('IdentitiesScreen')
export const ImportScreen = later('ImportScreen', { inDialog: true })
export const LanguagesScreen = later('LanguagesScreen')
export const LinkScreen = later('LinkScreen')
export const MacSignInScreen = later('MacSignInScreen')
export const MacsScreen = later('MacsScreen')
export const MemoryScreen = later('MemoryScreen')
export const PersonScreen = later('PersonScreen')
export const RecapScreen = later('RecapScreen')
export const RecordScreen = later('RecordScreen', { inDialog: true })
export const ScanScreen = later('ScanScreen', { inDialog: true })
export const SettingsScreen = later('SettingsScreen')
