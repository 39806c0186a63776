import { act, renderHook } from '@testing-library/react-native'

import { type ServerFunction } from '@/foundations/live/testing/convexServer'
import { testBackend } from '@/foundations/live/testing/testBackend'

import { usePersonPhoto } from './usePersonPhoto'

jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}))

const NOW = Date.parse('2026-03-01T08:00:00Z')
const minutesAhead = (minutes: number) => new Date(NOW + minutes * 60_000)
const link = (name: string, minutes: number) => ({
  url: `https://photos.example/${name}`,
  expiresAt: minutesAhead(minutes).toISOString(),
})

let log: jest.SpyInstance
beforeEach(() => {
  log = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => log.mockRestore())

async function open(photoUrl?: ServerFunction) {
  const { server, wrapper } = testBackend(
    photoUrl ? { 'cards/selfieViews:photoUrl': photoUrl } : {},
  )
  const hook = renderHook(
    ({ updatedAt, now }: { updatedAt: string; now: Date }) =>
      usePersonPhoto('per_lena', updatedAt, now),
    { wrapper, initialProps: { updatedAt: 'first', now: minutesAhead(0) } },
  )
  const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 100)))
  await settle()
  return {
    photo: () => hook.result.current,
    asked: () => server.calls.length,
    async show(updatedAt: string, minutes: number) {
      hook.rerender({ updatedAt, now: minutesAhead(minutes) })
      await settle()
    },
    async reload() {
      act(() => hook.result.current.reload())
      await settle()
    },
  }
}

test('a link is renewed shortly before its end, and shows on while a renewal fails', async () => {
  const answers = [link('one', 20), link('two', 40)]
  const { photo, asked, show } = await open(() => {
    const next = answers.shift()
    if (!next) throw new Error('busy')
    return next
  })
  expect(photo()).toMatchObject({
    url: 'https://photos.example/one',
    cacheKey: 'orvo-selfie:per_lena@first',
  })
  await show('first', 14)
  expect(asked()).toBe(1)
  await show('first', 16)
  expect(photo().url).toBe('https://photos.example/two')
  await show('second', 17)
  expect(photo().url).toBe('https://photos.example/two')
  expect(asked()).toBe(3)
})

test('a photo that does not load gives way to initials, and its link stays out of the log', async () => {
  const { photo } = await open(() => link('secret', 60))
  act(() => photo().onImageError({ error: ' 403 for https://photos.example/secret ' }))
  expect(photo().url).toBeNull()
  expect(log.mock.calls.flat().join()).toContain('ImageLoadError: 403 for <link>')
})

test('a broken answer is asked for again only by hand; no selfie is an answer', async () => {
  let answer: unknown = { url: 'HTTPS://photos.example/one', expiresAt: 'soon' }
  const { photo, asked, show, reload } = await open(() => answer)
  await show('first', 10)
  expect([photo().url, asked()]).toEqual([null, 1])
  answer = null
  await reload()
  await reload()
  expect([photo().url, asked()]).toEqual([null, 2])
})
