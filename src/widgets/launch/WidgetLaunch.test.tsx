import { act, render } from '@testing-library/react-native'
import { AppState, type AppStateStatus } from 'react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { markTakeActive, markTakeSettled } from '@/recording/store/activeTakes'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { answerRecordPresses } from '../recordPresses'
import { createWidgetStore } from '../store/widgetStore'
import { widgetFolder } from '../testing/widgetFolder'
import { WidgetLaunch } from './WidgetLaunch'
import { forgetLaunchLinkForTests } from './widgetLaunches'

const mockApp = { opened: [] as unknown[], pathname: '/', launchLink: null as string | null }
let mockLink = (_link: string) => {}

jest.mock('expo-router', () => {
  const go = (target: unknown) => void mockApp.opened.push(target)
  const router = { push: go, navigate: go, dismissTo: go }
  return {
    useRouter: () => router,
    usePathname: () => mockApp.pathname,
    useSegments: () => ['(app)'],
  }
})
jest.mock('@/platform/links/incomingLinks', () => ({
  launchLink: async () => mockApp.launchLink,
  onLink: (arrived: typeof mockLink) => {
    mockLink = arrived
    return () => void (mockLink = () => {})
  },
}))

const RECORDER = { pathname: '/record', params: { start: 'now' } }
const START = Date.parse('2026-11-20T02:00:00Z')

let folder: ReturnType<typeof widgetFolder>
let store: ReturnType<typeof createWidgetStore>
let changeState: (state: AppStateStatus) => void
let secrets: number

beforeEach(() => {
  jest.restoreAllMocks()
  jest.useFakeTimers({ now: START })
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
    changeState = listener as typeof changeState
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
  Object.assign(mockApp, { opened: [], pathname: '/', launchLink: null })
  forgetLaunchLinkForTests()
  folder = widgetFolder()
  secrets = 0
  store = createWidgetStore(folder.files, folder.own, () => `a-long-secret-${(secrets += 1) + 100}`)
  store.publish('user_1', [])
})

const later = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const control = (action: string, more = '') =>
  `orvo://control/${action}?key=${folder.snapshot().launchKey}${more}`

/** Opens the app some time after its process began. */
async function openApp({ afterMs = 0, session = {} } = {}) {
  const { convex, api } = sampleBackend()
  const backend = { api, viewer: new ViewerReadiness('ready') }
  const app = render(<WidgetLaunch store={store} enabled startedAtMs={Date.now() - afterMs} />, {
    wrapper: signedIn(convex, backend, session),
  })
  await later(0)
  return { app, api }
}

test.each([
  ['at once', 0, 'record', [RECORDER]],
  ['at once', 14_999, 'debrief', ['/debrief']],
  ['too late', 15_000, 'record', []],
])('a ticket that waits at the start, seen %s', async (_case, afterMs, action, opened) => {
  folder.leaveTicket({ action })
  mockApp.launchLink = afterMs ? control('card') : null
  await openApp({ afterMs })
  expect(mockApp.opened).toEqual(afterMs === 14_999 ? [...opened, '/card'] : opened)
  await later(20_000)
  expect(folder.shared.has('launch-ticket.json')).toBe(false)
})

test('tickets are looked for often after a return, seldom later, and never while away', async () => {
  const checks: number[] = []
  const { takeTicket } = store
  store.takeTicket = (account, now) => {
    checks.push(now - START)
    return takeTicket(account, now)
  }
  await openApp()
  await later(7000)
  const quick = Array.from({ length: 12 }, (_, index) => index * 250)
  expect(checks).toEqual([...quick, 4250, 5750])

  checks.length = 0
  act(() => changeState('inactive'))
  await later(60_000)
  expect(checks).toEqual([])
  act(() => changeState('active'))
  await later(500)
  folder.leaveTicket()
  await later(2000)
  expect(checks.map((at) => at - 67_000)).toEqual([0, 250, 500, 750, 2250])
  expect(mockApp.opened).toEqual([RECORDER])
})

test('a link that no widget wrote starts nothing, and neither does one that is used again', async () => {
  await openApp()
  const link = control('record')
  await act(async () => mockLink('orvo://control/record?key=a-long-secret-of-mine'))
  await act(async () => mockLink('orvo://control/debrief'))
  expect(mockApp.opened).toEqual([])
  await act(async () => mockLink(link))
  await act(async () => mockLink(link))
  expect(mockApp.opened).toEqual([RECORDER])
})

test('a recording is never disturbed; its own screen hears of the press', async () => {
  markTakeActive('take')
  const pressed: string[] = []
  const close = answerRecordPresses({
    action: () => 'ignore',
    perform: (action) => pressed.push(action),
  })
  const { app } = await openApp()
  await act(async () => mockLink(control('debrief')))
  await act(async () => mockLink(control('card')))
  expect(pressed).toEqual([])

  app.unmount()
  mockApp.pathname = '/record'
  await openApp()
  await act(async () => mockLink(control('record')))
  expect(pressed).toEqual(['ignore'])
  expect(mockApp.opened).toEqual([])
  close()
  markTakeSettled('take')
})

test('the card of another identity opens at once, and makes it the active one', async () => {
  const { api } = await openApp()
  const activeId = async () => (await api.getMe()).activeIdentityId
  const before = await activeId()
  await act(async () => mockLink('orvo://control/card?identity=idn_kestu'))
  await later(100)
  expect(await activeId()).toBe(before)
  await act(async () => mockLink(control('card', '&identity=idn_kestu')))
  await later(100)
  expect(await activeId()).toBe('idn_kestu')
  await act(async () => mockLink(control('card', '&identity=idn_of_somebody')))
  await later(100)
  expect(await activeId()).toBe('idn_kestu')
  expect(mockApp.opened).toEqual(['/card', '/card', '/card'])
})

test('signed out, nothing opens and no ticket is left for the next person', async () => {
  folder.leaveTicket()
  await openApp({ session: { isSignedIn: false, userId: null } })
  await act(async () => mockLink(control('card')))
  expect(mockApp.opened).toEqual([])
  expect(folder.shared.has('launch-ticket.json')).toBe(false)
})
