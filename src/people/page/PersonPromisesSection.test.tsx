import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'

import type { PromiseRecord } from '@/foundations/api/meetingRecords'
import { Refusal } from '@/foundations/live/testing/convexServer'
import { testBackend } from '@/foundations/live/testing/testBackend'

import { personPromiseDetail, PersonPromisesSection } from './PersonPromisesSection'

const NOW = new Date('2026-12-17T08:00:00Z')
const promise = (id: string, over: Partial<PromiseRecord> = {}) => ({
  id,
  direction: 'mine',
  text: `Promise ${id}.`,
  status: 'open',
  dueDate: null,
  closedAt: null,
  ...over,
})
const ids = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => promise(String(from + index)))

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

test('all promises show page by page, and a page that fails can be asked for again', async () => {
  let isBroken = true
  const { wrapper } = testBackend({
    'followup/promises:list'({ cursor }) {
      if (!cursor) return { items: ids(1, 7), nextCursor: 'more' }
      if (isBroken) throw new Refusal({ code: 'service_unavailable' })
      return { items: ids(8, 9), nextCursor: null }
    },
  })
  render(<PersonPromisesSection personId="p" personName="Speaker 2" zone="UTC" now={NOW} />, {
    wrapper,
  })
  await screen.findByText('Promise 5')
  expect(screen.queryByText('Promise 6')).toBeNull()
  fireEvent.press(screen.getByLabelText('Show all promises'))
  expect(screen.getByText('Promise 7')).toBeTruthy()
  expect(screen.getByLabelText('Show all promises')).toBeDisabled()

  // The list asks once more by itself before it gives up.
  await waitFor(() => screen.getByText(/^Could not load more promises\./), { timeout: 8000 })
  isBroken = false
  fireEvent.press(screen.getByLabelText('Show all promises'))
  await screen.findByText('Promise 9')
  expect(screen.queryByLabelText('Show all promises')).toBeNull()
})

test('a tick shows at once, and falls back when it is refused', async () => {
  let refuse: () => void = () => {}
  const { wrapper } = testBackend({
    'followup/promises:list': () => ({
      items: [promise('1', { direction: 'theirs', status: 'dropped' }), promise('2')],
      nextCursor: null,
    }),
    'followup/promises:update': () =>
      new Promise((_, reject) => {
        refuse = () => reject(new Refusal({ code: 'invalid_state' }))
      }),
  })
  render(<PersonPromisesSection personId="p" personName="Speaker 2" zone="UTC" now={NOW} />, {
    wrapper,
  })
  fireEvent.press(await screen.findByLabelText('Mark done: Promise 2.'))
  expect(screen.getByLabelText('Done: Promise 2.')).toBeChecked()
  expect(screen.getByText('They owe you')).toBeTruthy()
  await act(() => new Promise<void>((resolve) => setTimeout(resolve, 50)))
  refuse()
  await screen.findByText(/^Could not update the promise\./)
  expect(screen.getByLabelText('Mark done: Promise 2.')).not.toBeChecked()

  fireEvent.press(screen.getByLabelText('Dropped: Promise 1.'))
  expect(screen.getByLabelText('Mark done: Promise 1.')).toBeTruthy()
})

test.each([
  [{ status: 'done', closedAt: '2026-12-16T09:00:00Z' }, 'Done yesterday'],
  [{ status: 'done' }, 'Done'],
  [{}, 'no date'],
  [{ dueDate: '2026-12-16' }, 'overdue · was due yesterday'],
] as const)('a promise %j reads "%s"', (over, line) => {
  const told = { status: 'open', closedAt: null, dueDate: null, ...over } as const
  expect(personPromiseDetail(told, '2026-12-17', 'UTC')).toBe(line)
})
