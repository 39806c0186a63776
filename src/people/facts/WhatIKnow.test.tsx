import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { ReviewCard } from '@/meetings/sections/ReviewCard'
import type { AlertButton } from '@/platform/notices/alerts.types'
import { SAMPLE_NOW, sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { WhatIKnow } from './WhatIKnow'

const mockPushed: unknown[] = []
jest.mock('expo-router', () => ({
  useRouter: () => ({ push: (route: unknown) => mockPushed.push(route) }),
}))
let mockButtons: readonly AlertButton[] = []
jest.mock('@/platform/notices/alerts', () => ({
  showAlert: ({ buttons }: { buttons: readonly AlertButton[] }) => {
    mockButtons = buttons
  },
}))
jest.mock('@/recording/playback/ReceiptPlayer', () => ({ ReceiptPlayer: () => null }))

beforeEach(() => {
  mockPushed.length = 0
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

const clock = { zone: 'Asia/Kuala_Lumpur', now: new Date(SAMPLE_NOW) }

async function open(page: React.ReactElement, options: Parameters<typeof sampleBackend>[0] = {}) {
  const { api, convex } = sampleBackend({
    habitsSample: true,
    factsSample: true,
    memoryAvailable: true,
    ...options,
  })
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  render(page, { wrapper })
  await act(settled)
  return api
}
const ofPerson = (id: string, pageSize?: number) => (
  <WhatIKnow personId={id} {...clock} pageSize={pageSize} />
)
const ofMeeting = (meetingId: string) => (
  <ReviewCard meetingId={meetingId} {...clock} onOpenTranscript={(fact) => mockPushed.push(fact)} />
)
const press = async (...labels: string[]) => {
  for (const label of labels) {
    fireEvent.press(screen.queryByLabelText(label) ?? screen.getByText(label))
    await act(settled)
  }
}
const shown = (text: string | RegExp) => screen.queryAllByText(text).length

test('a person’s page tells what is known, page by page', async () => {
  await open(ofPerson('per_daniel', 2))
  expect(screen.getAllByText('Suggested')).toHaveLength(2)
  await press('Show more of what Orvo knows', 'Show more of what Orvo knows')
  expect(screen.getAllByText('Suggested')).toHaveLength(5)
  expect(screen.queryByText('Show more')).toBeNull()
  expect(shown('Sofia Marin · not in your people')).toBe(1)
})

test('a fact is followed to its words, reworded and confirmed', async () => {
  await open(ofPerson('per_daniel'))
  const fact = 'Works at: Loopcart, suggested. Shows where this came from'
  await press(fact, 'Open in transcript')
  expect(mockPushed).toEqual([
    {
      pathname: '/recap/[meetingId]',
      params: { meetingId: 'mtg_daniel', line: '0', fact: expect.any(String) },
    },
  ])
  expect(screen.queryByText('Close')).toBeNull()

  await press(fact, 'Edit')
  fireEvent.changeText(screen.getByLabelText('Your wording'), '   ')
  expect(shown('Say it in a few words.')).toBe(1)
  fireEvent.changeText(screen.getByLabelText('Your wording'), ' Runs Loopcart ')
  await press('Save', 'Confirm: Runs Loopcart', 'Close')
  expect(screen.getByLabelText('Works at: Runs Loopcart. Shows where this came from')).toBeTruthy()
})

test('removing a fact asks first and closes its sheet', async () => {
  await open(ofPerson('per_daniel'))
  await press('Works at: Loopcart, suggested. Shows where this came from', 'Remove')
  expect(shown('Daniel Wong works at Loopcart')).toBe(1)
  act(() => mockButtons.find(({ text }) => text === 'Remove')!.onPress!())
  await act(settled)
  expect(shown(/Loopcart/)).toBe(0)
  expect(screen.queryByText('Close')).toBeNull()
})

test.each([
  ['nothing at all without relationship memory', { memoryAvailable: false }, 'per_daniel', null],
  [
    'why there is nothing yet',
    {},
    'per_tomas',
    'Nothing yet. When you record a conversation, Orvo notes what people tell you about themselves.',
  ],
  [
    'that it needs permission',
    { aiProcessingConsent: false },
    'per_daniel',
    'Orvo needs your permission to remember what people tell you.',
  ],
])('the page tells %s', async (_what, options, personId, line) => {
  await open(ofPerson(personId), options)
  if (line) expect(shown(line)).toBe(1)
  else expect(screen.toJSON()).toBeNull()
})

test('a meeting’s facts are checked one by one or all at once', async () => {
  await open(ofMeeting('mtg_daniel'))
  expect(shown('6 to check')).toBe(1)
  await press(
    'Not right: Daniel Wong works at Loopcart',
    'Confirm: You need a designer for the new website',
  )
  expect(shown('4 to check')).toBe(1)
  expect(shown('You need a designer for the new website')).toBe(0)
  await press('1 confirmed')
  expect(shown('You need a designer for the new website')).toBe(1)
  await press('Confirm all 4 things')
  expect(shown('Orvo remembers 5 things from this meeting')).toBe(1)
  expect(shown(/^\d confirmed$/)).toBe(0)
})

test('a name is made a person once, however often the link fails', async () => {
  const api = await open(ofMeeting('mtg_daniel'))
  const link = jest.spyOn(api, 'linkFactMention').mockRejectedValueOnce(new Error('Lost'))
  await press('Add Sofia Marin to your people')
  expect(shown(/^Could not save that\./)).toBe(1)
  await press('Add Sofia Marin to your people')
  expect(link).toHaveBeenCalledTimes(2)
  expect((await api.listPeople({ q: 'Sofia' })).items).toHaveLength(1)
  expect(shown(/not in your people/)).toBe(0)
})

test('adding from two facts at once leaves neither to be pressed again', async () => {
  const api = await open(ofMeeting('mtg_daniel'))
  const added: string[] = []
  jest.spyOn(api, 'updateFact').mockImplementation((id) => {
    added.push(id)
    return new Promise(() => {})
  })
  const confirm = screen.getByLabelText('Confirm: Daniel Wong works at Loopcart')
  fireEvent.press(confirm)
  fireEvent.press(confirm)
  await act(settled)
  expect(added).toHaveLength(1)
  // A name may still be added meanwhile; the first fact stays busy after that.
  await press('Add Sofia Marin to your people')
  expect(confirm.props.accessibilityState).toMatchObject({ busy: true, disabled: true })
})
