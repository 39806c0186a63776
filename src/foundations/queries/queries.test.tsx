import { act, renderHook } from '@testing-library/react-native'

import type { Page } from '@/foundations/api/accountRecords'
import { api } from '@/foundations/api/functionReferences'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { Refusal, type ServerFunction } from '@/foundations/live/testing/convexServer'
import { testBackend } from '@/foundations/live/testing/testBackend'
import * as reporting from '@/foundations/reporting/reporting'

import { useApiMutation } from './useApiMutation'
import { useOrvoPages } from './useOrvoPages'
import { type QueryReference, useOrvoQuery, useOrvoRecord } from './useOrvoQuery'

const LIST = 'people/people:list'
const list = api.people.people.list as unknown as QueryReference<any, any>

const later = (ms = 0) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)))
const fail: ServerFunction = () => {
  throw new Refusal({ code: 'internal_error' })
}

let warnings: jest.SpyInstance
let reports: jest.SpyInstance

beforeEach(() => {
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick'] })
  warnings = jest.spyOn(console, 'warn').mockImplementation(() => {})
  reports = jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
})

afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

describe('one query', () => {
  test('a failure is tried again once for all screens, then shown and reported once', async () => {
    const { wrapper, server } = testBackend({ [LIST]: fail })
    const both = renderHook(() => [useOrvoQuery(list, {}), useOrvoQuery(list, {})] as const, {
      wrapper,
    })
    const other = renderHook(() => useOrvoQuery(list, {}), { wrapper })

    await later(1990)
    expect(both.result.current[0].status).toBe('loading')
    expect(server.calls.length).toBe(1)

    await later(20)
    expect(both.result.current.map((query) => query.status)).toEqual(['error', 'error'])
    expect(other.result.current.error).toMatchObject({ code: 'server', requestId: 'req_test' })
    expect(server.calls.length).toBe(2)

    await later(60_000)
    expect(server.calls.length).toBe(2)
    expect(warnings).toHaveBeenCalledTimes(1)
    expect(warnings.mock.calls[0][0]).toContain(`[api] query ${LIST} failed: OrvoApiError`)
    expect(reports).toHaveBeenCalledTimes(1)
    expect(reports.mock.calls[0].slice(1)).toEqual([
      'api.query',
      { tags: { op: `query_${LIST.replace('/', '_')}`, queryCause: 'other' } },
    ])
  })

  test('the retry waits for the new answer, not for the failure that the client still holds', async () => {
    let answer!: (value: unknown) => void
    const { wrapper, server } = testBackend({ [LIST]: fail })
    const { result } = renderHook(() => useOrvoQuery(list, {}), { wrapper })
    await later()
    server.functions[LIST] = () => new Promise((resolve) => (answer = resolve))
    await later(2500)
    expect(result.current.status).toBe('loading')
    answer('back')
    await later()
    expect(result.current).toMatchObject({ status: 'success', data: 'back' })
  })

  test('after a reload by hand a failure shows at once, beside the last good value', async () => {
    const { wrapper, server } = testBackend({ [LIST]: () => 'good' })
    const { result } = renderHook(() => useOrvoQuery(list, {}), { wrapper })
    await later()
    expect(result.current).toMatchObject({ status: 'success', data: 'good' })

    server.functions[LIST] = fail
    await act(async () => result.current.reload())
    await later()
    expect(result.current).toMatchObject({ status: 'error', data: 'good' })
    await act(async () => result.current.reload())
    await later()
    expect(reports).toHaveBeenCalledTimes(2)

    server.functions[LIST] = () => 'better'
    await act(async () => result.current.reload())
    await later()
    expect(result.current).toMatchObject({ status: 'success', data: 'better', error: null })

    // The value earned the query its quiet retry back.
    server.functions[LIST] = fail
    await act(async () => server.changed())
    await later()
    expect(result.current).toMatchObject({ status: 'success', data: 'better' })
  })

  test('a live answer renews only the records that changed', async () => {
    const person = (id: string, name: string) => ({ id, name, cards: [{ id: `${id}-card` }] })
    const people = (...items: object[]) => ({ items, nextCursor: null })
    const { wrapper, server } = testBackend({
      [LIST]: () => people(person('mara', 'Mara'), person('jonas', 'Jonas')),
    })
    const { result } = renderHook(() => useOrvoQuery(list, {}), { wrapper })
    await later()
    const [mara, jonas] = result.current.data.items
    server.functions[LIST] = () =>
      people(person('lena', 'Lena'), person('mara', 'Mara'), person('jonas', 'Jonas O.'))
    await act(async () => server.changed())
    await later()
    const [lena, sameMara, newJonas] = result.current.data.items
    expect(lena).toEqual(person('lena', 'Lena'))
    expect(sameMara).toBe(mara)
    expect(newJonas).toEqual(person('jonas', 'Jonas O.'))
    expect(newJonas.cards).toBe(jonas.cards)
  })

  test('the spinner of a pull stays long enough to be seen, and never starts offline', async () => {
    const { wrapper, goOffline } = testBackend({ [LIST]: () => 'good' })
    const { result } = renderHook(() => useOrvoQuery(list, {}), { wrapper })
    await later()
    await act(async () => result.current.refresh())
    await later(590)
    expect(result.current.refreshing).toBe(true)
    await later(20)
    expect(result.current.refreshing).toBe(false)

    goOffline()
    await later()
    await act(async () => result.current.refresh())
    expect(result.current).toMatchObject({ refreshing: false, status: 'success', data: 'good' })
  })

  test('other arguments never show the value of the old ones, and "skip" asks nothing', async () => {
    const { wrapper, server } = testBackend({ [LIST]: ({ q }) => q })
    const { result, rerender } = renderHook(
      ({ args }: { args: { q: string } | 'skip' }) => useOrvoQuery(list, args),
      { wrapper, initialProps: { args: 'skip' } },
    )
    await later()
    expect([result.current.status, server.calls.length]).toEqual(['loading', 0])
    rerender({ args: { q: 'ada' } })
    await later()
    expect(result.current.data).toBe('ada')
    rerender({ args: { q: 'bo' } })
    expect(result.current).toMatchObject({ status: 'loading', data: null })
    await later()
    expect(result.current.data).toBe('bo')
  })

  test('follows the gate: waits for it, shows its failure, and forgets all once it closed', async () => {
    const { wrapper, viewer } = testBackend({ [LIST]: () => 'mine' })
    const { result } = renderHook(() => useOrvoQuery(list, {}), { wrapper })
    await later()
    const retried = jest.fn()
    viewer.onRetry(retried)

    const error = new OrvoApiError('server', 'no token')
    await act(async () => viewer.set({ state: 'failed', error }))
    expect(result.current).toMatchObject({ status: 'error', data: 'mine', error })
    await act(async () => result.current.reload())
    expect(retried).toHaveBeenCalledTimes(1)
    expect(result.current).toMatchObject({ status: 'success', data: 'mine' })

    await act(async () => viewer.close())
    expect(result.current).toMatchObject({
      status: 'error',
      data: null,
      error: { problem: 'unauthenticated' },
    })
  })

  test('a record that is not there is a not_found failure with its name', async () => {
    const { wrapper } = testBackend({ 'identity/me:get': () => null })
    const { result } = renderHook(() => useOrvoRecord(api.identity.me.get, {}, 'Your account'), {
      wrapper,
    })
    await later()
    expect(result.current).toMatchObject({
      status: 'error',
      data: null,
      error: { code: 'not_found', message: 'Your account not found' },
    })
  })
})

describe('a list in pages', () => {
  type Item = { id: string }
  const page = (ids: string, nextCursor: string | null): Page<Item> => ({
    items: [...ids].map((id) => ({ id })),
    nextCursor,
  })

  function listOf(pages: Record<string, Page<Item> | 'fails'>) {
    const backend = testBackend({
      [LIST]: ({ cursor = 'start' }) => {
        const found = pages[cursor]
        return found === 'fails' ? fail({}, null) : found
      },
    })
    const { result } = renderHook(() => useOrvoPages<Item>(list, {}), { wrapper: backend.wrapper })
    const shown = () => result.current.items.map(({ id }) => id).join('')
    const more = () => act(async () => result.current.loadMore())
    return { ...backend, pages, result, shown, more }
  }

  test('two quick pulls add one page; an item that moved stands once; an empty cursor ends it', async () => {
    const { result, shown, more } = listOf({
      start: page('ab', 'c1'),
      c1: page('bc', 'c2'),
      c2: page('d', ''),
    })
    await later()
    const { loadMore } = result.current
    await act(async () => {
      loadMore()
      loadMore()
    })
    expect(result.current).toMatchObject({ pageCount: 2, loading: false })
    expect([shown(), result.current.hasMore]).toEqual(['abc', true])
    await more()
    await later()
    expect([shown(), result.current.hasMore, result.current.loading]).toEqual([
      'abcd',
      false,
      false,
    ])
    await more()
    expect(result.current.pageCount).toBe(3)
  })

  test('follows a list whose pages shift or end earlier', async () => {
    const { result, shown, more, server, pages } = listOf({
      start: page('a', 'c1'),
      c1: page('b', 'c2'),
      c2: page('c', null),
      moved: page('x', 'c2'),
    })
    await later()
    await more()
    await later()
    await more()
    await later()
    expect(shown()).toBe('abc')

    pages.start = page('a', 'moved')
    await act(async () => server.changed())
    await later()
    expect([shown(), result.current.pageCount]).toEqual(['axc', 3])

    pages.start = page('a', null)
    await act(async () => server.changed())
    await later()
    expect([shown(), result.current.pageCount]).toEqual(['a', 1])
  })

  test('asks again for the page that failed', async () => {
    const { result, shown, more, pages } = listOf({ start: page('a', 'c1'), c1: 'fails' })
    await later()
    await more()
    await later(2100)
    expect(result.current).toMatchObject({ error: { code: 'server' }, loading: false })
    expect(warnings.mock.calls[0][0]).toContain(`[api] next page of ${LIST} failed`)

    pages.c1 = page('b', null)
    await more()
    await later()
    expect([shown(), result.current.error, result.current.pageCount]).toEqual(['ab', null, 2])
  })
})

describe('a write', () => {
  test('gives its reply, or nothing and the failure as state', async () => {
    const { wrapper, server } = testBackend({ 'people/people:markSeen': () => 'seen' })
    const { result } = renderHook(
      () => useApiMutation('mark people seen', (orvo) => orvo.markPeopleSeen()),
      { wrapper },
    )
    await later()
    const mutate = () => act(() => result.current.mutate())
    expect(await mutate()).toBe('seen')
    expect(result.current.state.status).toBe('success')

    server.functions['people/people:markSeen'] = fail
    expect(await mutate()).toBeUndefined()
    expect(result.current.state).toMatchObject({ status: 'error', error: { code: 'server' } })
    expect(reports.mock.calls[0].slice(1)).toEqual([
      'api.mutation',
      { tags: { op: 'mark_people_seen' } },
    ])
    act(() => result.current.reset())
    expect(result.current.state.status).toBe('idle')
  })

  test('is not sent offline', async () => {
    const { wrapper, goOffline } = testBackend({})
    const run = jest.fn(async () => 'sent')
    const { result } = renderHook(() => useApiMutation('save card', run), { wrapper })
    await later()
    goOffline()
    await later()
    await act(async () => result.current.mutate())
    expect(run).not.toHaveBeenCalled()
    expect(result.current.state).toMatchObject({
      status: 'error',
      error: { code: 'network', message: 'No connection: save card was not sent' },
    })
  })
})
