// First, since it takes the place of modules that the others load.
import { aMoment, mockShared } from './testing/onPhone'

import { act, fireEvent } from '@testing-library/react-native'
import { router } from 'expo-router'
import { renderRouter, screen } from 'expo-router/testing-library'
import { Alert } from 'react-native'

import { requireFreshConsent } from '@/foundations/consent/consentMemory'
import { tapNotification } from '@/platform/testing/phoneInMemory'
import { actionMenuSnapshot, showActionMenu } from '@/ui/stores/actionMenu'

jest.mock('@/platform/homeScreen', () => ({
  homeScreen: { activityIds: () => [], startActivity: () => 'activity', addListener: () => {} },
}))
let mockPressWidget: (link: string) => void
jest.mock('@/platform/links/incomingLinks', () => ({
  launchLink: async () => null,
  onLink: (arrived: typeof mockPressWidget) => {
    mockPressWidget = arrived
    return () => {}
  },
}))
const mockLinks = new Set<(link: { url: string }) => void>()
jest.mock('expo-linking', () => ({
  ...jest.requireActual('expo-linking'),
  createURL: (path: string) => `orvo://${path}`,
  resolveScheme: () => 'orvo',
  addEventListener: (_event: string, arrived: (link: { url: string }) => void) => {
    mockLinks.add(arrived)
    return { remove: () => mockLinks.delete(arrived) }
  },
}))

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

async function openApp() {
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  /** How often a page is open. */
  const count = (page: string) =>
    JSON.stringify(app.getRouterState()).split(`"name":"${page}"`).length - 1
  return { path: app.getPathname, count }
}

async function goTo(address: string) {
  act(() => router.push(address as '/'))
  await aMoment()
}

async function press(label: string) {
  fireEvent.press(screen.getAllByText(label, { includeHiddenElements: true }).at(-1)!)
  await aMoment()
  await aMoment()
}

async function record(page: '/record' | '/debrief', start: string) {
  const app = await openApp()
  await goTo(page)
  if (screen.queryByText('Allow')) await press('Allow')
  await press(start)
  return app
}

const LINK = { url: 'orvo://card' }

test.each<[string, string, () => Promise<void> | void, string]>([
  [
    'a tapped reminder',
    '/people/add',
    () => tapNotification('orvo-today:2026-03-02'),
    '/people/add',
  ],
  ['a link', '/people/add', () => mockLinks.forEach((arrived) => arrived(LINK)), '/people/add'],
  ['"Cancel" beside the app', '/link', () => press('Cancel'), '/record'],
  [
    'the way to the card editor',
    '/settings/identities',
    async () => {
      await press('Add identity')
      expect(screen.getByLabelText('Label')).toBeTruthy()
      await press('Cancel')
      fireEvent.press(screen.getByRole('button', { name: 'Actions for Personal' }))
      await aMoment()
      await press('Edit card')
    },
    '/record',
  ],
])('%s above a recording leaves it running', async (_road, page, take, endsOn) => {
  const app = await record('/record', 'Start recording')
  await goTo(page)
  await act(async () => take())
  await aMoment()
  expect([app.path(), app.count('record'), app.count('(tabs)')]).toEqual([endsOn, 1, 1])
  if (endsOn !== '/record') act(() => router.back())
  await aMoment()
  expect(screen.getByText('Stop and recap')).toBeTruthy()
})

test('a debrief that ends beneath a new person waits for them, and is theirs', async () => {
  const app = await record('/debrief', 'Start debrief')
  fireEvent.press(screen.getByLabelText('Choose who you are with'))
  await aMoment()
  await press('Add someone new')
  fireEvent.changeText(screen.getByLabelText('Name'), 'Ann Lee')
  for (let second = 0; second < 75; second++) await act(() => jest.advanceTimersByTimeAsync(1000))
  expect(app.path()).toBe('/people/add')
  expect(screen.getByLabelText('Name').props.value).toBe('Ann Lee')

  await press('Save person')
  await aMoment()
  expect(app.path()).toMatch(/^\/recap\//)
  expect(screen.getAllByText(/Ann Lee/).length).toBeGreaterThan(0)
})

test('a recording that ends above a half-typed person leads back to them', async () => {
  const app = await openApp()
  await goTo('/people/add')
  fireEvent.changeText(screen.getByLabelText('Name'), 'Half a na')
  await goTo('/record')
  if (screen.queryByText('Allow')) await press('Allow')
  await press('Start recording')
  await aMoment()
  await press('Stop and recap')
  for (let second = 0; second < 4; second++) await aMoment()
  expect(app.path()).toBe('/people/add')
  expect(screen.getByLabelText('Name').props.value).toBe('Half a na')
})

test.each<[string, string, () => Promise<void> | void, string]>([
  [
    '"Cancel" on the page that links a Mac',
    '/settings',
    async () => {
      await goTo('/link')
      await press('Cancel')
    },
    '/settings',
  ],
  ['the card widget', '/settings', () => mockPressWidget('orvo://control/card'), '/card'],
  [
    'the card widget on two pages that stand beside the app',
    '/link',
    async () => {
      await goTo('/mac-sign-in')
      mockPressWidget('orvo://control/card')
    },
    '/card',
  ],
  [
    'the review of AI processing',
    '/import',
    () => {
      const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
      requireFreshConsent()
      alert.mock.calls.at(-1)?.[2]?.at(-1)?.onPress?.()
    },
    '/card',
  ],
  [
    'a shared text on the page that links a Mac',
    '/settings',
    async () => {
      mockShared.push({ value: 'Hello', shareType: 'text', mimeType: 'text/plain' })
      await goTo('/link')
    },
    '/import',
  ],
])('%s opens nothing twice', async (_road, page, take, endsOn) => {
  const app = await openApp()
  await goTo(page)
  await act(async () => take())
  await aMoment()
  expect([app.path(), app.count('(app)'), app.count('(tabs)')]).toEqual([endsOn, 1, 1])
})

test.each<[string, () => void]>([
  ['a widget', () => mockPressWidget('orvo://control/card')],
  ['a reminder', () => tapNotification('orvo-today:2026-03-02')],
  ['a link', () => mockLinks.forEach((arrived) => arrived(LINK))],
])('%s that leads elsewhere closes the open menu', async (_road, take) => {
  await openApp()
  act(() => showActionMenu([]))
  await act(async () => take())
  expect(actionMenuSnapshot()).toBeNull()
})
