import type { KeyValueStore } from '@/platform/storage/keyValueStore.types'

import { createAppearance, resolveScheme } from './appearance'

/** A store whose reads and writes end when the test says so. */
function slowStorage(saved: string | null) {
  const writes: string[] = []
  let finishRead = () => {}
  let reads = 0
  const storage: KeyValueStore = {
    get: () => {
      reads += 1
      return new Promise((resolve) => (finishRead = () => resolve(saved)))
    },
    set: async (_key, value) => {
      writes.push(value)
      if (value === 'dark') throw new Error('disk full')
    },
    remove: async () => {},
  }
  return { storage, writes, finishRead: () => finishRead(), reads: () => reads }
}

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

test.each([
  [null, 'light'],
  ['Dark', 'light'],
  ['dark', 'dark'],
  ['system', 'system'],
])('a saved %p starts the app in %s', async (saved, preference) => {
  const { storage, finishRead, reads } = slowStorage(saved)
  const appearance = createAppearance(storage)
  const loading = appearance.load()
  expect(appearance.load()).toBe(loading)
  expect(appearance.store.get()).toEqual({ preference: 'light', loaded: false })
  finishRead()
  await loading
  expect(appearance.store.get()).toEqual({ preference, loaded: true })
  expect(reads()).toBe(1)
})

test('a choice made while the saved one is being read wins', async () => {
  const { storage, finishRead } = slowStorage('light')
  const appearance = createAppearance(storage)
  const loading = appearance.load()
  void appearance.choose('dark')
  finishRead()
  await loading
  expect(appearance.store.get()).toEqual({ preference: 'dark', loaded: true })
})

test('a failed save keeps the look and lets the next choice be saved after it', async () => {
  const { storage, writes } = slowStorage(null)
  const appearance = createAppearance(storage)
  void appearance.choose('dark')
  expect(appearance.store.get().preference).toBe('dark')
  await appearance.choose('system')
  expect(writes).toEqual(['dark', 'system'])
})

test('an unreadable preference still lets the app start', async () => {
  const { storage } = slowStorage(null)
  const appearance = createAppearance({
    ...storage,
    get: () => Promise.reject(new Error('locked')),
  })
  await appearance.load()
  expect(appearance.store.get()).toEqual({ preference: 'light', loaded: true })
})

test('only "system" follows the phone', () => {
  expect(resolveScheme('light', 'dark')).toBe('light')
  expect(resolveScheme('system', 'dark')).toBe('dark')
  expect(resolveScheme('system', null)).toBe('light')
})
