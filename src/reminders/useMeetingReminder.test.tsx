import { act, renderHook } from '@testing-library/react-native'
import { useState } from 'react'

import { useMeetingReminder } from './useMeetingReminder'

const PAGES = 15
const FOUND_ON_PAGE = 12

/** A person's long list, one reminder to a page, each for a meeting of its own. */
const mockPages = {
  useOrvoPages(_query: unknown, args: unknown) {
    const [pageCount, setPageCount] = useState(1)
    const isRead = args !== 'skip'
    return {
      first: { status: isRead ? 'success' : 'loading', error: null, reload: async () => {} },
      items: Array.from({ length: isRead ? pageCount : 0 }, (_, index) => ({
        id: `r${index + 1}`,
        meetingId: `m${index + 1}`,
        status: 'scheduled',
      })),
      hasMore: isRead && pageCount < PAGES,
      loading: false,
      error: null,
      pageCount,
      loadMore: () => setPageCount(pageCount + 1),
    }
  },
}
jest.mock('@/foundations/queries/useOrvoPages', () => ({
  useOrvoPages: (query: unknown, args: unknown) => mockPages.useOrvoPages(query, args),
}))
jest.mock('./reminderSync', () => ({ REMINDER_PAGE_SIZE: 100 }))

test('a search ends after ten pages and goes on when asked to', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const { result } = renderHook(() => useMeetingReminder('p1', `m${FOUND_ON_PAGE}`))
  expect(result.current.error).toMatchObject({ name: 'ReminderLookupLimitError' })
  expect(warn.mock.calls).toEqual([[expect.stringContaining('stopped after 10 pages')]])

  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ status: 'success', data: { id: `r${FOUND_ON_PAGE}` } })
})

test('a meeting without a reminder says so; without a person nothing is looked up', async () => {
  const { result } = renderHook(() => useMeetingReminder('p1', 'other'))
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ status: 'success', data: null })
  const skipped = renderHook(() => useMeetingReminder(null, 'm1'))
  expect(skipped.result.current).toMatchObject({ status: 'loading', data: null })
})
