import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'

import { api as references } from '@/foundations/api/functionReferences'
import type { ConversationRecap, PromiseStatus } from '@/foundations/api/meetingRecords'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { useUserZone } from '@/foundations/time/useUserZone'
import { shownPromises } from '@/meetings/handoff/recapCopies'
import { phone, resetPhone } from '@/platform/testing/phoneInMemory'
import { useMeetingReminder } from '@/reminders/useMeetingReminder'
import { SAMPLE_NOW, sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { RecapActions } from './RecapActions'
import { RecapReading } from './RecapReading'
import { ReminderAction } from './ReminderAction'

const MEETING = 'mtg_marco'
const person = { id: 'per_marco', displayName: 'Marco Silva', company: null }
const content: ConversationRecap = {
  tldr: 'A talk.',
  theirIntent: { text: ' ', tags: [' '] },
  myPromises: [{ text: 'Only in the recap', dueDate: null }],
  theirPromises: [
    { owner: 'Speaker 2', text: 'Send the plan', dueDate: '2026-11-23' },
    { owner: 'Ana', text: 'Call back', dueDate: null },
  ],
  nextStep: { text: 'Lunch', dueDate: '2026-11-20' },
  keyPoints: [],
}

beforeEach(() => {
  jest.useFakeTimers({ now: SAMPLE_NOW })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  resetPhone()
})
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

function Actions() {
  const userZone = useUserZone()
  const reminder = useMeetingReminder(person.id, MEETING)
  const promises = useOrvoQuery(references.followup.promises.list, { meetingId: MEETING })
  const [ticks, setTicks] = useState<Record<string, PromiseStatus | null>>({})
  const records = promises.data?.items.map((record) => ({
    ...record,
    status: ticks[record.id] ?? record.status,
  }))
  return (
    <RecapActions
      content={content}
      today="2026-11-20"
      promises={shownPromises(content, records)}
      updateTick={(id, status) => setTicks({ ...ticks, [id]: status })}
      theirName="Marco Silva"
      reminder={(line) => (
        <ReminderAction
          meetingId={MEETING}
          person={person}
          nextStep={content.nextStep}
          userZone={userZone}
          existing={reminder}
          line={line}
        />
      )}
    />
  )
}

async function openActions() {
  const { api, convex } = sampleBackend({ now: () => Date.now() })
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  render(<Actions />, { wrapper })
  await pass(100)
  return api
}

const firstTick = () => screen.getAllByRole('checkbox')[0]!
const isTicked = () => firstTick().props.accessibilityState.checked

test('a tick shows at once, and is taken back with a reason when it was not saved', async () => {
  const api = await openActions()
  const promises = async () => (await api.listPromises({ meetingId: MEETING })).items
  jest.spyOn(api, 'updatePromise').mockRejectedValueOnce(new OrvoApiError('network'))
  fireEvent.press(firstTick())
  expect(isTicked()).toBe(true)
  await pass(100)
  expect(isTicked()).toBe(false)
  expect(screen.getByText(/^Could not update the promise. No connection/)).toBeTruthy()

  fireEvent.press(firstTick())
  fireEvent.press(firstTick())
  await pass(100)
  expect(isTicked()).toBe(true)
  expect(screen.queryByText(/^Could not update/)).toBeNull()
  expect((await promises()).filter(({ status }) => status === 'done')).toHaveLength(1)
})

test('a dropped promise is opened again', async () => {
  const api = await openActions()
  const [promise] = (await api.listPromises({ meetingId: MEETING })).items
  await act(async () => void (await api.updatePromise(promise!.id, 'dropped')))
  await pass(100)
  fireEvent.press(screen.getByLabelText(`Dropped: ${promise!.text}`))
  await pass(100)
  expect(screen.getByLabelText(`Mark done: ${promise!.text}`)).toBeTruthy()
})

test('a recap without known voices tells promises by speaker, and offers no tick', () => {
  render(<RecapActions content={content} today="2026-11-20" bySpeaker updateTick={jest.fn()} />)
  expect(screen.getByText('Who promised what')).toBeTruthy()
  expect(screen.getByText('Speaker 2: Send the plan · Mon 23 Nov')).toBeTruthy()
  expect(screen.queryAllByRole('checkbox')).toEqual([])
})

test('an intent of nothing but spaces is not clear', () => {
  render(<RecapReading content={content} />)
  expect(screen.getByText('Not clear from the conversation.')).toBeTruthy()
})

describe('"Remind me"', () => {
  const remind = async () => {
    // Nine o'clock has passed in the sample's zone.
    fireEvent.press(screen.getByText('Remind me tomorrow'))
    await pass(1000)
    expect(screen.getByText('Reminder set · tomorrow')).toBeTruthy()
  }

  test('saves one reminder and lets it ring', async () => {
    const api = await openActions()
    jest.spyOn(api, 'createReminder').mockRejectedValueOnce(new OrvoApiError('server'))
    fireEvent.press(screen.getByText('Remind me tomorrow'))
    await pass(1000)
    expect(screen.getByText(/^Could not set the reminder./)).toBeTruthy()
    await remind()
    const reminders = (await api.listReminders({ personId: person.id })).items
    const [reminder, ...more] = reminders.filter(({ meetingId }) => meetingId === MEETING)
    expect(more).toEqual([])
    expect(reminder).toMatchObject({ text: 'Lunch', source: 'next_step' })
    expect([...phone.planned.values()]).toMatchObject([{ body: 'Lunch' }])
  })

  test.each([
    ['notifications are off', () => (phone.notifications.granted = false), /notifications are off/],
    ['the phone refuses it', () => phone.failing.add('planNotification'), /could not be scheduled/],
  ])('keeps the reminder and says why it stays silent when %s', async (_why, arrange, words) => {
    await openActions()
    phone.answer = false
    arrange()
    await remind()
    expect(screen.getByText(words)).toBeTruthy()
  })
})
