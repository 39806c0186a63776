import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'

import { api } from '@/foundations/api/functionReferences'
import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { Refusal } from '@/foundations/live/testing/convexServer'
import { testBackend } from '@/foundations/live/testing/testBackend'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'

import { PersonMeetings } from './PersonMeetings'

jest.mock('expo-router', () => ({ useRouter: () => ({ push: () => {} }) }))

const MEETINGS = api.recording.meetings.list
const meeting = (id: string) => ({
  id,
  title: `Talk ${id}`,
  source: 'in_person',
  status: 'ready',
  people: [],
  startedAt: '2026-12-16T08:00:00Z',
  createdAt: '2026-12-16T08:00:00Z',
  durationSeconds: 60,
})

function Section() {
  const meetings = useOrvoPages<MeetingListItem>(MEETINGS, { personId: 'p' })
  return <PersonMeetings meetings={meetings} zone="UTC" now={new Date('2026-12-17T08:00:00Z')} />
}

test('earlier meetings come page by page, and are counted once all are there', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  let isBroken = true
  const { wrapper } = testBackend({
    'recording/meetings:list'({ cursor }) {
      if (!cursor) return { items: [meeting('1'), meeting('2')], nextCursor: 'more' }
      if (isBroken) throw new Refusal({ code: 'service_unavailable' })
      return { items: [meeting('3')], nextCursor: null }
    },
  })
  render(<Section />, { wrapper })
  await screen.findByText('Talk 2')
  expect(screen.getByLabelText('Meetings')).toBeTruthy()

  fireEvent.press(screen.getByText('Show earlier'))
  expect(screen.getByLabelText('Show earlier meetings')).toBeDisabled()
  await waitFor(() => screen.getByText(/^Could not load earlier meetings\./), { timeout: 8000 })
  isBroken = false
  fireEvent.press(screen.getByText('Show earlier'))
  await screen.findByText('Talk 3')
  expect(screen.getByLabelText('Meetings, 3')).toBeTruthy()
  expect(screen.queryByText('Show earlier')).toBeNull()
})
