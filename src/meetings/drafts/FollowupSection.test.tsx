import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'

import { api as functions } from '@/foundations/api/functionReferences'
import type { FollowupStatus } from '@/foundations/api/meetingRecords'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import type { AlertButton } from '@/platform/notices/alerts.types'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { FollowupSection } from './FollowupSection'

type Alert = { title: string; message: string; buttons?: readonly AlertButton[] }
let mockAlert: Alert | undefined
jest.mock('@/platform/notices/alerts', () => ({
  showAlert: (alert: Alert) => {
    mockAlert = alert
  },
}))
const mockOpened: string[] = []
let mockLink: () => Promise<void>
jest.mock('@/platform/links/links', () => ({
  openLink: (url: string) => {
    mockOpened.push(url)
    return mockLink()
  },
}))
const mockCopied: string[] = []
jest.mock('@/platform/sharing/clipboard', () => ({
  copyToClipboard: async (text: string) => mockCopied.push(text) > 0,
}))

beforeEach(() => {
  mockAlert = undefined
  mockOpened.length = 0
  mockCopied.length = 0
  mockLink = async () => {}
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

type Options = {
  status?: FollowupStatus | null
  timedOut?: boolean
  team?: boolean
  people?: string[]
}

function Section({
  status = 'ready',
  timedOut = false,
  team = false,
  people = ['per_lena'],
}: Options) {
  const meetingId = 'mtg_lena'
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set())
  return (
    <FollowupSection
      meetingId={meetingId}
      people={people.map((id) => ({ id }))}
      summary={status && { status }}
      query={useOrvoRecord(functions.followup.followups.get, { meetingId }, 'Follow-up')}
      zone="Asia/Kuala_Lumpur"
      timedOut={timedOut}
      team={team}
      compact
      expandedDrafts={open}
      onToggleDraft={(key) => setOpen(new Set([key]))}
    />
  )
}

async function open(options: Options = {}) {
  const { api, convex } = sampleBackend({ now: Date.now })
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  render(<Section {...options} />, { wrapper })
  await act(settled)
  return api
}
const press = (label: string) => fireEvent.press(screen.getByLabelText(label))

test.each<[string, Options]>([
  ['No follow-up drafts were written for this meeting.', { status: null }],
  ['The drafts are still being written.', { status: 'pending' }],
  [
    'The drafts are taking longer than usual. They appear here by themselves when ready.',
    { status: 'pending', timedOut: true },
  ],
  ['Write again with feedback writes the drafts again.', { status: 'failed' }],
  ['The drafts are not available in this version of Orvo.', { status: 'new' as FollowupStatus }],
])('%s', async (line, options) => {
  await open(options)
  expect(screen.getByText(line)).toBeTruthy()
  expect(screen.queryByText('Email')).toBeNull()
})

test('a draft opens in the press itself, once, and then counts as sent', async () => {
  const api = await open()
  const mark = jest.spyOn(api, 'markFollowupSent')
  press('Send in Mail')
  // A browser opens nothing later.
  expect(mockOpened).toEqual([expect.stringMatching(/^mailto:/)])
  press('Send in Mail')
  press('Send in WhatsApp')
  await act(settled)
  expect(mockOpened).toHaveLength(1)
  expect(mark.mock.calls).toEqual([['mtg_lena', { channel: 'email' }]])
  expect(screen.getByText('Sent · today')).toBeTruthy()
})

test('a draft to somebody the meeting is no longer with opens without a recipient, and counts for nobody', async () => {
  const api = await open({ people: ['per_daniel'] })
  const mark = jest.spyOn(api, 'markFollowupSent')
  expect(screen.getByText('You choose who it goes to in Mail')).toBeTruthy()
  expect(screen.getByText('You choose the chat in WhatsApp')).toBeTruthy()
  press('Send in Mail')
  await act(settled)
  press('Send in WhatsApp')
  await act(settled)
  expect(mockOpened).toEqual([
    expect.stringMatching(/^mailto:\?subject=/),
    expect.stringMatching(/^https:\/\/wa\.me\/\?text=Hi%20Lena/),
  ])
  expect(mark).not.toHaveBeenCalled()
})

test('what went out to one person does not count for whoever the meeting is with now', async () => {
  const api = await open()
  const mark = jest.spyOn(api, 'markFollowupSent')
  press('Send in Mail')
  await act(settled)
  mark.mockRejectedValueOnce(new OrvoApiError('network', 'Lost on the way'))
  press('Send in WhatsApp')
  await act(settled)
  expect(screen.getByText('Sent · today')).toBeTruthy()
  expect(screen.getByText('Mark as sent')).toBeTruthy()

  screen.rerender(<Section people={['per_daniel']} />)
  expect(screen.getByText('You choose who it goes to in Mail')).toBeTruthy()
  expect(screen.queryByText('Mark as sent')).toBeNull()
  expect(screen.queryByText('Sent · today')).toBeNull()
})

test('a draft that opened and could not be marked is marked without opening again', async () => {
  const api = await open()
  jest
    .spyOn(api, 'markFollowupSent')
    .mockRejectedValueOnce(new OrvoApiError('network', 'Lost on the way'))
  press('Send in WhatsApp')
  await act(settled)
  expect(
    screen.getByText(
      'The draft opened, but Orvo could not mark it as sent. No connection. Check your network and try again.',
    ),
  ).toBeTruthy()
  press('Mark as sent')
  await act(settled)
  expect(mockOpened).toHaveLength(1)
  expect(screen.queryByText('Mark as sent')).toBeNull()
  expect(screen.getByText('Sent · today')).toBeTruthy()
})

test('a draft whose app does not open can be copied, and is not sent', async () => {
  const api = await open()
  const mark = jest.spyOn(api, 'markFollowupSent')
  mockLink = () => Promise.reject(new Error('No app'))
  press('Send in Mail')
  await act(settled)
  expect(mockAlert).toMatchObject({
    title: 'Could not open Mail',
    message:
      'There is no mail account set up on this iPhone. Copy the draft and paste it where you write email.',
  })
  act(() => mockAlert!.buttons!.find(({ text }) => text === 'Copy draft')!.onPress!())
  await act(settled)
  expect(mockCopied[0]).toMatch(/^After the KL Founders Meetup\n\nHi Lena,/)
  expect(screen.getByText('Draft copied. Paste it into Mail.')).toBeTruthy()
  expect(mark).not.toHaveBeenCalled()

  mockLink = async () => {}
  press('Send in WhatsApp')
  await act(settled)
  expect(screen.queryByText('Draft copied. Paste it into Mail.')).toBeNull()
})
