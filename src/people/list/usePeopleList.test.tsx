import { act, renderHook, waitFor } from '@testing-library/react-native'

import { testBackend } from '@/foundations/live/testing/testBackend'

import { usePeopleList } from './usePeopleList'

const LONG = 'x'.repeat(100)
const person = (id: string, displayName: string) => ({
  id,
  displayName,
  lastContactAt: null,
  createdAt: '2026-12-16T08:00:00Z',
})

async function open() {
  const searches: unknown[] = []
  const answers = new Map<string, () => void>()
  const { wrapper } = testBackend({
    'identity/me:get': () => ({ user: { timezone: 'UTC' } }),
    'identity/identities:list': () => [],
    async 'people/people:list'(args) {
      searches.push(args.q)
      if (args.q === 'slow') await new Promise<void>((resolve) => answers.set('slow', resolve))
      if (args.q === 'late' && !args.cursor) return { items: [], nextCursor: '2' }
      if (args.q !== LONG) return { items: [person('a', 'Ann')], nextCursor: null }
      const page = Number(args.cursor ?? 1)
      const name = page === 3 ? `${LONG}yz` : LONG
      return { items: [person(`p${page}`, name)], nextCursor: page < 3 ? String(page + 1) : null }
    },
  })
  const { result } = renderHook(usePeopleList, { wrapper })
  const names = () =>
    result.current.entries.flatMap((it) => (it.kind === 'person' ? [it.person.displayName] : []))
  await waitFor(() => expect(names()).toEqual(['Ann']))
  return { list: () => result.current, names, searches, answers }
}

test('while a search runs the old rows stay, until its answer comes', async () => {
  const { list, names, answers } = await open()
  expect(list().isCurrent).toBe(true)
  act(() => list().setText('slow'))
  expect([names(), list().isCurrent]).toEqual([['Ann'], false])
  await waitFor(() => expect(answers.has('slow')).toBe(true))
  expect([names(), list().isCurrent, list().ready]).toEqual([['Ann'], false, true])
  await act(async () => answers.get('slow')?.())
  await waitFor(() => expect(list().isCurrent).toBe(true))
})

test('a text longer than the backend takes is looked for through all pages', async () => {
  const { list, names, searches } = await open()
  act(() => list().setText(`${LONG}y`))
  await waitFor(() => expect(names()).toEqual([`${LONG}yz`]))
  expect(new Set(searches)).toEqual(new Set([undefined, LONG]))
  expect(list().isStillSearching).toBe(false)
})

test('an empty page that others follow is no answer yet', async () => {
  const { list, names } = await open()
  act(() => list().setText('late'))
  await waitFor(() => expect(list().isCurrent).toBe(true))
  expect([names(), list().isStillSearching]).toEqual([[], true])
  act(() => list().reachedEnd())
  await waitFor(() => expect(names()).toEqual(['Ann']))
  expect(list().isStillSearching).toBe(false)
})
