import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { phone, resetPhone } from '@/platform/testing/phoneInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { NextStepSheet } from './NextStepSheet'

const ZONE = 'Asia/Kuala_Lumpur'

beforeEach(() => {
  resetPhone()
  jest.useFakeTimers({
    now: new Date('2027-01-31T02:00:00Z'),
    doNotFake: ['setTimeout', 'queueMicrotask', 'nextTick', 'setImmediate'],
  })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

function open(zoneSource: 'user' | 'device' = 'user') {
  const { api, convex, clock } = sampleBackend()
  clock.now = Date.now()
  const onClose = jest.fn()
  render(
    <NextStepSheet
      meetingId="mtg_lena"
      person={{ id: 'per_lena', displayName: 'Lena Okafor' }}
      suggestedRhythmDays={90}
      userZone={{ zone: ZONE, source: zoneSource }}
      onClose={onClose}
    />,
    { wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }) },
  )
  const reminders = async () =>
    (await api.listReminders({ personId: 'per_lena' })).items.filter(
      ({ text }) => text === 'Catch up with Lena',
    )
  return { api, convex, onClose, reminders }
}

async function press(label: string) {
  fireEvent.press(screen.queryByLabelText(label) ?? screen.getByText(label))
  await act(settled)
}

test('a next step whose second half failed is finished, not made twice', async () => {
  const { api, onClose, reminders } = open()
  const update = jest
    .spyOn(api, 'updatePerson')
    .mockRejectedValueOnce(apiErrorFromProblem('service_unavailable'))
  await press('1 month, Sun 28 Feb')
  await press('Monthly')
  await press('Save')
  expect(screen.getByText(/^The reminder is saved, but the rest could not be\./)).toBeTruthy()
  expect(screen.getByText(/saved for Sun 28 Feb\./)).toBeTruthy()
  expect(screen.getByLabelText('1 week, Sun 7 Feb')).toBeDisabled()
  expect(onClose).not.toHaveBeenCalled()

  await press('Every 6 months')
  await press('Save')
  expect(onClose).toHaveBeenCalledTimes(1)
  expect(await reminders()).toMatchObject([{ dueAt: '2027-02-28T01:00:00.000Z' }])
  expect(update.mock.calls.map(([, patch]) => patch)).toEqual([
    { rhythmDays: 30 },
    { rhythmDays: 180 },
  ])
  expect(phone.planned.size).toBe(1)
})

test('a rhythm that was saved before the rest failed gives way to the one chosen last', async () => {
  const { api, onClose } = open()
  jest
    .spyOn(api, 'skipFollowupPrompt')
    .mockRejectedValueOnce(apiErrorFromProblem('service_unavailable'))
    .mockRejectedValueOnce(apiErrorFromProblem('not_found'))
  await press('Monthly')
  await press('Save')
  expect((await api.getPerson('per_lena')).rhythmDays).toBe(30)
  await press('Yearly')
  await press('Save')
  expect((await api.getPerson('per_lena')).rhythmDays).toBe(365)
  // A meeting without a follow-up has nothing to settle.
  expect(onClose).toHaveBeenCalledTimes(1)
  expect(phone.planned.size).toBe(0)
})

test('pressing Save twice saves once, and a silent reminder says so', async () => {
  const { onClose, reminders } = open()
  phone.notifications = { granted: false, canAskAgain: false }
  await press('1 week, Sun 7 Feb')
  const save = screen.getByText('Save')
  fireEvent.press(save)
  fireEvent.press(save)
  await act(settled)
  expect(await reminders()).toHaveLength(1)
  expect(screen.getByText(/notifications are off for Orvo/)).toBeTruthy()
  await press('Done')
  expect(onClose).toHaveBeenCalledTimes(1)
})

test('a day needs a text and the account’s zone; a rhythm needs neither', async () => {
  open()
  fireEvent.changeText(screen.getByLabelText('Next step'), '  ')
  expect(screen.getByText('Save')).toBeDisabled()
  await press('1 week, Sun 7 Feb')
  expect(screen.getByText('Say what the next step is.')).toBeTruthy()
  await press('1 week, Sun 7 Feb')
  await press('Every 3 months · suggested')
  expect(screen.getByText('Save')).toBeEnabled()

  screen.unmount()
  open('device')
  expect(screen.queryByText('1 week')).toBeNull()
  await press('Monthly')
  expect(screen.getByText('Save')).toBeEnabled()
})

test('a save whose line has gone holds nobody, and its late answer closes no other sheet', async () => {
  const { api, convex, onClose, reminders } = open()
  const create = api.createReminder
  let answer = () => {}
  jest.spyOn(api, 'createReminder').mockImplementation(async (input) => {
    await new Promise<void>((resolve) => (answer = resolve))
    return create(input)
  })
  await press('1 week, Sun 7 Feb')
  await press('Save')
  await press('Cancel')
  expect(onClose).not.toHaveBeenCalled()

  act(() => convex.setConnected(false))
  await press('Cancel')
  expect(onClose).toHaveBeenCalledTimes(1)

  screen.unmount()
  answer()
  await act(settled)
  expect(await reminders()).toHaveLength(1)
  expect(onClose).toHaveBeenCalledTimes(1)
})
