import { act, renderHook } from '@testing-library/react-native'

import type { Meeting, PromiseRecord, PromiseStatus } from '@/foundations/api/meetingRecords'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { useRecapRewrites } from './rewrite/useRecapRewrites'
import { usePromiseTicks } from './usePromiseTicks'
import { TAKING_LONG_MS, useTakingLong } from './useTakingLong'

const SECOND = 1000
beforeEach(() => jest.useFakeTimers())
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds))

test('a refused rewrite is told where it was asked for, counts down and goes away', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const { convex, api } = sampleBackend()
  const asked: string[] = []
  const refusing = {
    ...api,
    regenerateRecap: async (meetingId: string) => {
      asked.push(meetingId)
      throw apiErrorFromProblem('rate_limited', '', { retryAfterMs: 90 * SECOND })
    },
  }
  const ready = { id: 'mtg_lena', status: 'ready' } as Meeting
  const { result, rerender } = renderHook(useRecapRewrites, {
    initialProps: ready,
    wrapper: signedIn(convex, { api: refusing, viewer: new ViewerReadiness('ready') }),
  })
  const told = () =>
    (['panel', 'regenerate', 'retry', 'speakers'] as const).map((source) =>
      result.current.refusalOf(source)?.replace(/.*You can ask again in (.*)\./, '$1'),
    )

  act(() => {
    result.current.run('regenerate')
    result.current.run('regenerate')
  })
  await pass(0)
  expect(asked).toEqual(['mtg_lena'])
  expect(told()).toEqual([undefined, 'about 2 minutes', undefined, undefined])
  rerender({ ...ready, status: 'recapping' })
  expect(told()[1]).toBeUndefined()
  rerender(ready)
  await pass(31 * SECOND)
  expect(told()[1]).toBe('about 1 minute')
  await pass(60 * SECOND)
  expect(told()[1]).toBeUndefined()
  expect(jest.getTimerCount()).toBe(0)
})

test('a tick shows at once, and gives way to what the backend tells after it', () => {
  const record = (status: PromiseStatus, updatedAt: string) =>
    [{ id: 'prm', status, updatedAt }] as PromiseRecord[]
  const { result, rerender } = renderHook(usePromiseTicks, { initialProps: record('open', '1') })
  const shown = () => result.current.promises[0]!.status

  act(() => result.current.updateTick('prm', 'done'))
  expect(shown()).toBe('done')
  rerender(record('open', '1'))
  expect(shown()).toBe('done')
  act(() => result.current.updateTick('prm', null))
  expect(shown()).toBe('open')

  act(() => result.current.updateTick('prm', 'done'))
  rerender(record('done', '2'))
  rerender(record('open', '3'))
  expect(shown()).toBe('open')

  act(() => result.current.updateTick('prm', 'done'))
  rerender(record('dropped', '4'))
  expect(shown()).toBe('dropped')
})

test('only a wait for one and the same meeting takes long', async () => {
  const { result, rerender } = renderHook((key: string | null) => useTakingLong(key), {
    initialProps: 'mtg_a' as string | null,
  })
  await pass(TAKING_LONG_MS - 1)
  rerender('mtg_b')
  await pass(1)
  expect(result.current).toBe(false)
  await pass(TAKING_LONG_MS)
  expect(result.current).toBe(true)
  rerender(null)
  rerender('mtg_b')
  expect(result.current).toBe(false)
})
