import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { SAMPLE_NOW, sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { KeepWarmButton } from './KeepWarmButton'
import { KeepWarmHost } from './KeepWarmHost'
import { KEEP_WARM_KEEP_MS } from './useKeepWarmNotes'

jest.mock('expo-router', () => ({ useRouter: () => ({ push: () => {} }) }))
jest.mock('@/platform/links/links', () => ({ openLink: async () => {} }))

let now: number
beforeEach(() => {
  now = SAMPLE_NOW
  jest.spyOn(Date, 'now').mockImplementation(() => now)
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

const lena = { id: 'per_lena', displayName: 'Lena Okafor' }

async function open(options: Parameters<typeof sampleBackend>[0] = {}) {
  const { api, convex } = sampleBackend(options)
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  const page = (quietIds: string[]) => (
    <KeepWarmHost quietIds={quietIds}>
      <KeepWarmButton person={lena} />
    </KeepWarmHost>
  )
  const { rerender } = render(page([lena.id]), { wrapper })
  const write = jest.spyOn(api, 'generateKeepWarm')
  return { api, write, leaveList: () => rerender(page([])) }
}
const press = async (label: string) => {
  fireEvent.press(screen.queryByLabelText(label) ?? screen.getByText(label))
  await act(settled)
}
const openSheet = () => press('Draft a note to Lena Okafor')

test('a note is kept for half an hour, with what was sent of it', async () => {
  const { api, write } = await open()
  const log = jest.spyOn(api, 'logReachOut')
  await openSheet()
  await press('Send in WhatsApp')
  await press('Send in WhatsApp')
  expect(log.mock.calls).toEqual([['per_lena', 'whatsapp']])

  await press('Close')
  now += KEEP_WARM_KEEP_MS
  await openSheet()
  expect(write).toHaveBeenCalledTimes(1)
  expect(screen.getByText('Sent · today')).toBeTruthy()

  await press('Close')
  now += 1
  await openSheet()
  expect(write).toHaveBeenCalledTimes(2)
  expect(screen.queryByText('Sent · today')).toBeNull()
})

test('the note to somebody who is no longer quiet goes when the sheet closes', async () => {
  const { write, leaveList } = await open()
  await openSheet()
  leaveList()
  expect(screen.getByText('A note to Lena')).toBeTruthy()
  await press('Close')
  await openSheet()
  expect(write).toHaveBeenCalledTimes(2)
})

test('a note under way is written to its end once, and a late one never replaces a newer', async () => {
  const { api, write } = await open()
  const answers: ((subject: string) => void)[] = []
  write.mockImplementation(
    () =>
      new Promise((resolve) =>
        answers.push((subject) =>
          resolve({
            status: 'ready',
            email: { to: null, subject, body: 'Hi', mailtoUrl: '' },
            whatsapp: { to: null, text: 'Hi', url: '' },
          }),
        ),
      ),
  )
  const answer = async (index: number, subject: string) => {
    answers[index]!(subject)
    await act(settled)
  }
  await openSheet()
  await press('Close')
  await openSheet()
  expect(answers).toHaveLength(1)
  await answer(0, 'First')
  expect(screen.getByText('First')).toBeTruthy()

  await press('Write again')
  await press('Close')
  await openSheet()
  expect(screen.queryByText('First')).toBeNull()
  await answer(1, 'Second')
  expect(screen.getByText('Second')).toBeTruthy()
  expect(api.generateKeepWarm).toHaveBeenCalledTimes(2)
})

test.each([
  [
    'nothing',
    'Not enough to write from yet. Confirm a few things Orvo noticed about Lena, or record a conversation with them.',
  ],
  ['rate_limited', 'You have drafted a lot of notes today. Try again in about 45 minutes.'],
  ['error', 'Could not write the note. Orvo is busy right now. Please try again in a minute.'],
] as const)('%s is said, and tried again at the next opening', async (keepWarm, line) => {
  const { write } = await open({ keepWarm })
  await openSheet()
  expect(screen.getByText(line)).toBeTruthy()
  await press('Close')
  await openSheet()
  expect(write).toHaveBeenCalledTimes(2)
})

test('permission is asked for in the sheet, and the note then waits to be asked for', async () => {
  const { write } = await open({ aiProcessingConsent: false })
  await openSheet()
  await press('Review permission')
  await press('Allow')
  expect(write).toHaveBeenCalledTimes(1)
  await press('Draft a note')
  expect(screen.getByText('Send in Mail')).toBeTruthy()
})
