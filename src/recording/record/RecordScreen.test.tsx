import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ConvexProvider, type ConvexReactClient } from 'convex/react'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { BackendContextProvider } from '@/foundations/api/backendContext'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { AddPersonFlowProvider } from '@/people/picker/addPersonFlow'
import type { AlertButton } from '@/platform/notices/alerts.types'
import { disk } from '@/platform/testing/filesInMemory'
import { phone, resetPhone } from '@/platform/testing/phoneInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { pressOpenRecorder } from '@/widgets/recordPresses'

import { RecordScreen, type RecordScreenProps } from './RecordScreen'

type Removal = { data: { action: { type: string } }; preventDefault: () => void }
type Alert = { title: string; buttons?: AlertButton[] }

const mockRouter = {
  left: [] as unknown[],
  beforeRemove: (_event: Removal) => {},
}
let mockAlert: Alert | undefined

jest.mock('expo-router', () => {
  const leave = (name: string) => (target?: unknown) =>
    void mockRouter.left.push(target ? [name, target] : name)
  const router = { back: leave('back'), replace: leave('replace'), dismissTo: leave('dismissTo') }
  const navigation = {
    getState: () => ({ routes: [] }),
    addListener: (_type: string, listener: typeof mockRouter.beforeRemove) => {
      mockRouter.beforeRemove = listener
      return () => {}
    },
  }
  return {
    useRouter: () => router,
    useNavigation: () => navigation,
    useRoute: () => ({ name: 'record' }),
    useIsFocused: () => true,
    usePathname: () => '/record',
  }
})
jest.mock('@/platform/notices/alerts', () => ({
  showAlert: (alert: Alert) => {
    mockAlert = alert
  },
}))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  resetPhone()
  disk.clear()
  Object.assign(mockRouter, { left: [] })
  mockAlert = undefined
})
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

async function openScreen(props: RecordScreenProps = {}) {
  const { api, convex } = sampleBackend({
    now: () => Date.now(),
    calendar: 'ok',
    calendarSample: true,
  })
  render(
    <SessionContext.Provider value={{ userId: 'user_1' } as SessionValue}>
      <ConvexProvider client={convex as unknown as ConvexReactClient}>
        <BackendContextProvider backend={{ api, viewer: new ViewerReadiness('ready') }}>
          <AddPersonFlowProvider>
            <RecordScreen {...props} />
          </AddPersonFlowProvider>
        </BackendContextProvider>
      </ConvexProvider>
    </SessionContext.Provider>,
  )
  await pass(1000)
  return api
}

const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label))
  await pass(0)
}
const answer = async (text: string) => {
  const { onPress } = mockAlert!.buttons!.find((button) => button.text === text)!
  act(() => onPress?.())
  await pass(5000)
}
const goBack = () => {
  const preventDefault = jest.fn()
  act(() => mockRouter.beforeRemove({ data: { action: { type: 'GO_BACK' } }, preventDefault }))
  return preventDefault.mock.calls.length > 0
}

describe('the question whether to discard is still open when the take ends by itself', () => {
  async function endWhileAsking() {
    const api = await openScreen({ startsAtOnce: true })
    await pass(2000)
    expect(goBack()).toBe(true)
    expect(mockAlert?.title).toBe('Discard this recording?')
    act(() => phone.recorders.at(-1)!.finishByItself())
    await pass(10_000)
    expect(screen.getByText('Opening the recap')).toBeTruthy()
    expect(mockRouter.left).toEqual([])
    return api
  }

  test('kept, the recap opens', async () => {
    await endWhileAsking()
    await answer('Keep recording')
    expect(mockRouter.left).toEqual([
      ['dismissTo', { pathname: '/recap/[meetingId]', params: { meetingId: expect.any(String) } }],
    ])
  })

  test('discarded, nothing of it is left, and the screen closes', async () => {
    const api = await endWhileAsking()
    const before = (await api.listMeetings({})).items.length
    await answer('Discard')
    expect((await api.listMeetings({})).items).toHaveLength(before - 1)
    expect(mockRouter.left).toEqual(['back'])
    expect(goBack()).toBe(false)
  })
})

test('pressing twice to start does not stop the take again', async () => {
  await openScreen()
  await press('Start recording')
  await pass(250)
  await press('Stop and recap')
  await pass(2000)
  expect(screen.getByText('0:02')).toBeTruthy()
  await press('Stop and recap')
  expect(screen.queryByLabelText('Stop and recap')).toBeNull()
})

test('a take that reaches the limit tells its recap so', async () => {
  await openScreen({ startsAtOnce: true })
  await pass(2000)
  const recorder = phone.recorders.at(-1)!
  recorder.read = () => ({
    recordedMs: 6 * 60 * 60_000,
    isRecording: true,
    canRecord: true,
    levelDbfs: -30,
  })
  await pass(10_000)
  expect(mockRouter.left).toEqual([
    [
      'dismissTo',
      expect.objectContaining({ params: expect.objectContaining({ stopped: 'limit' }) }),
    ],
  ])
})

test('a record button outside the app starts a new take, about nobody, while the last one waits', async () => {
  const api = await openScreen({
    startsAtOnce: true,
    personId: 'per_lena',
    calendarEventId: 'evt_offsite',
  })
  await pass(2000)
  expect(screen.getByText('Recording: Company offsite')).toBeTruthy()
  expect(screen.getByLabelText('With Lena Okafor. Double tap to change.')).toBeTruthy()
  jest.spyOn(api, 'prepareRecording').mockRejectedValue(new Error('no way through'))
  await press('Stop and recap')
  await pass(5000)
  expect(screen.getByText('Upload did not finish')).toBeTruthy()
  act(() => void pressOpenRecorder())
  await pass(2000)
  expect(screen.getByLabelText('Discard recording')).toBeTruthy()
  expect(screen.getByLabelText('Choose who you are with')).toBeTruthy()
  expect(screen.queryByText('Recording: Company offsite')).toBeNull()
  expect(phone.recorders).toHaveLength(2)
})

test('a debrief instead is about the same person, and comes in the recorder’s place', async () => {
  await openScreen({ personId: 'per_lena' })
  expect(phone.recorders).toHaveLength(0)
  await press('Missed it? Tell Orvo in a minute')
  expect(mockRouter.left).toEqual([
    ['replace', { pathname: '/debrief', params: { personId: 'per_lena' } }],
  ])
})
