import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AccessibilityInfo } from 'react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import type { AlertButton } from '@/platform/notices/alerts.types'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { CardEditScreen } from './edit/CardEditScreen'
import { CardScreen } from './page/CardScreen'

type Removal = { data: { action: unknown }; preventDefault: () => void }

const mockStack = {
  left: [] as unknown[],
  isInFront: true,
  options: {} as { title?: string; headerLeft?: () => React.ReactElement<{ onPress: () => void }> },
  beforeRemove: (_event: Removal) => {},
}
let mockAlert: { title: string; buttons: AlertButton[] } | undefined

jest.mock('expo-router', () => {
  const leave = (name: string) => (target?: unknown) =>
    void mockStack.left.push(target ? [name, target] : name)
  const router = { push: leave('push'), replace: leave('replace') }
  const navigation = {
    getState: () => ({ index: 1, routes: [] }),
    isFocused: () => mockStack.isInFront,
    goBack: leave('back'),
    dispatch: leave('dispatch'),
    addListener: (_type: string, listener: typeof mockStack.beforeRemove) => {
      mockStack.beforeRemove = listener
      return () => {}
    },
  }
  return {
    Stack: {
      Screen: ({ options }: { options: typeof mockStack.options }) => {
        mockStack.options = options
        return null
      },
    },
    useRouter: () => router,
    useNavigation: () => navigation,
    useIsFocused: () => true,
    usePathname: () => '/card/edit',
  }
})
jest.mock('@/platform/notices/alerts', () => ({
  showAlert: (alert: typeof mockAlert) => {
    mockAlert = alert
  },
  closeAlerts: () => {},
}))

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  Object.assign(mockStack, { left: [], options: {}, isInFront: true })
  mockAlert = undefined
})

async function open(page: React.ReactElement) {
  const backend = sampleBackend()
  render(page, {
    wrapper: signedIn(backend.convex, {
      api: backend.api,
      viewer: new ViewerReadiness('ready'),
    }),
  })
  await act(settled)
  return backend
}

const write = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text)
async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }))
  await act(settled)
}
async function answer(text: string) {
  act(() => mockAlert?.buttons.find((button) => button.text === text)?.onPress?.())
  await act(settled)
}
/** Whether the screen stopped it. */
function goBack(action: unknown = 'swipe') {
  const preventDefault = jest.fn()
  act(() => mockStack.beforeRemove({ data: { action }, preventDefault }))
  return preventDefault.mock.calls.length > 0
}

test('turning the page off keeps what was changed elsewhere while it was asked', async () => {
  const { api, mock } = await open(<CardScreen />)
  fireEvent(screen.getByLabelText('Card page'), 'valueChange', false)
  const card = await mock.getMyCard()
  await act(async () => void (await api.putMyCard({ ...card, headline: 'Newer words' })))
  await act(settled)
  await answer('Turn off')
  expect(await mock.getMyCard()).toMatchObject({
    headline: 'Newer words',
    phone: card.phone,
    isPublished: false,
  })
  expect(screen.getByText('Off')).toBeTruthy()
})

test("a change is announced, but never over another identity's card", async () => {
  const announced = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockClear()
  const { mock } = await open(<CardScreen />)
  fireEvent(screen.getByLabelText('Card page'), 'valueChange', false)
  await answer('Turn off')
  fireEvent(screen.getByLabelText('Card page'), 'valueChange', true)
  screen.unmount()
  await settled()
  expect((await mock.getMyCard()).isPublished).toBe(true)
  expect(announced.mock.calls).toEqual([['Your card page is off.']])
})

test('a card that has been saved since no longer says that it was not', async () => {
  const { api, mock, clock } = await open(<CardScreen />)
  jest.spyOn(api, 'putMyCard').mockRejectedValueOnce(apiErrorFromProblem('service_unavailable'))
  fireEvent(screen.getByLabelText('Card page'), 'valueChange', false)
  await answer('Turn off')
  expect(screen.getByText('Your card was not saved')).toBeTruthy()
  clock.now += 1000
  await act(async () => void (await api.putMyCard(await mock.getMyCard())))
  await act(settled)
  expect(screen.queryByText('Your card was not saved')).toBeNull()
})

test('a save changes what was edited and nothing that was changed elsewhere', async () => {
  const { api, mock } = await open(<CardEditScreen />)
  write('Phone', '')
  write('LinkedIn', 'https://www.linkedin.com/in/nadia-r/?from=app')
  await act(async () => void (await api.putMyCard({ ...(await mock.getMyCard()), role: 'Chair' })))
  await act(settled)
  expect(screen.getByLabelText('Role').props.value).toBe('Chair')
  expect(screen.getByLabelText('LinkedIn').props.value).toBe('nadia-r')
  await press('Save card')
  expect(await mock.getMyCard()).toMatchObject({
    phone: null,
    role: 'Chair',
    linkedinUrl: 'https://www.linkedin.com/in/nadia-r',
  })
  expect(mockStack.left).toEqual(['back'])
})

test('what a save tidied is no change to discard', async () => {
  await open(<CardEditScreen />)
  write('Phone', '+44 (0)20 7946 0000')
  // Another tab is in front by the time that the answer comes.
  mockStack.isInFront = false
  await press('Save card')
  expect(mockStack.left).toEqual([])
  expect(screen.getByLabelText('Phone').props.value).toBe('+442079460000')
  expect(goBack()).toBe(false)
})

test('a first card takes its handle from the name until its owner chooses one', async () => {
  const { api, mock } = await open(<CardEditScreen />)
  const { id } = await mock.createIdentity({ label: 'Pier', kind: 'business', company: 'Pier' })
  await act(async () => void (await api.setActiveIdentity(id)))
  await act(settled)
  expect(mockStack.options.title).toBe('Set up your card')
  write('Name', 'Nadia Pier')
  expect(screen.getByLabelText('Handle').props.value).toBe('nadia-pier')
  write('Handle', 'pier')
  write('Name', 'Nadia of the Pier')
  expect(screen.getByLabelText('Handle').props.value).toBe('pier')
  await press('Create card')
  expect(await mock.getMyCard({ identityId: id })).toMatchObject({
    handle: 'pier',
    isPublished: true,
  })
})

test('who leaves during a save is asked, and goes on by the way that was stopped', async () => {
  const { api } = await open(<CardEditScreen />)
  expect(goBack()).toBe(false)
  write('Headline', 'Half a thought')
  let refuse = (_error: unknown) => {}
  jest
    .spyOn(api, 'putMyCard')
    .mockImplementation(() => new Promise((_resolve, reject) => (refuse = reject)))
  await press('Save card')
  expect(goBack()).toBe(true)
  expect(mockAlert?.title).toBe('Your card is still being saved')

  refuse(apiErrorFromProblem('service_unavailable'))
  await act(settled)
  await answer('Leave')
  expect(mockAlert?.title).toBe('Discard your changes?')
  await answer('Keep editing')
  expect(mockStack.left).toEqual([])
  expect(screen.getByText('Orvo is busy right now. Please try again in a minute.')).toBeTruthy()
  expect(screen.getByLabelText('Headline').props.value).toBe('Half a thought')
  expect(goBack('to another page')).toBe(true)
  expect(mockAlert?.title).toBe('Discard your changes?')
  await answer('Discard')
  expect(mockStack.left).toEqual([['dispatch', 'to another page']])
  expect(goBack()).toBe(false)
})
