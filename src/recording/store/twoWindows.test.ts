import { disk, files } from '@/platform/testing/filesInMemory'

import { createFileRecordingStore } from './recordingStore'

jest.mock('@/platform/otherWindows', () => jest.requireActual('@/platform/otherWindows.web'))
jest.mock('expo-crypto', () => ({ randomUUID: () => 'talk' }))

/** The locks that all windows of a browser share. */
function createLocks() {
  const held = new Map<string, Promise<unknown>>()
  return {
    request(name: string, _options: object, operation: () => Promise<unknown>) {
      const run = (held.get(name) ?? Promise.resolve()).then(operation)
      held.set(name, run)
      return run
    },
    query: async () => ({ held: [...held.keys()].map((name) => ({ name })) }),
  }
}

const FOLDER = `${files.documents}recordings/user_1/`
const note = (uri: string) => ({
  uri,
  startedAt: '2026-11-20T02:00:00.000Z',
  capture: 'web_recorder' as const,
  contentType: 'audio/webm',
  extension: '.webm',
})

beforeEach(() => {
  disk.clear()
  Object.defineProperty(globalThis, 'navigator', {
    value: { locks: createLocks() },
    configurable: true,
  })
})

test('two windows that record at once both find their takes again', async () => {
  const takes = ['one', 'other'].map((name) => `${files.documents}Audio/${name}.webm`)
  await Promise.all(takes.map((uri) => createFileRecordingStore('user_1').noteRawTake(note(uri))))
  const journal = JSON.parse(disk.contentOf(`${FOLDER}raw-takes.journal`)!) as { uri: string }[]
  expect(journal.map(({ uri }) => uri)).toEqual(takes)
})

test('a window that opens leaves alone what another is just saving', async () => {
  const recording = {
    version: 3,
    id: 'talk',
    fileName: 'talk.webm',
    byteSize: 4,
    meeting: {},
    progress: {},
    idempotency: { prepare: 'a', complete: 'b' },
  }
  disk.put(`${FOLDER}talk.json`, JSON.stringify(recording))
  void navigator.locks.request(`orvo-file ${FOLDER}talk`, {}, () => new Promise(() => {}))
  const store = createFileRecordingStore('user_1')
  await store.recoverRawTakes(new Set())
  expect(await store.list()).toEqual({ recordings: [], problems: [] })
  disk.put(`${FOLDER}talk.webm`, 'talk')
  expect((await store.list()).recordings).toHaveLength(1)
})

test('two windows that open together bring a left take back once', async () => {
  const uri = `${files.documents}Audio/left.webm`
  disk.put(uri, 'talk')
  disk.put(`${FOLDER}raw-takes.journal`, JSON.stringify([note(uri)]))
  const counts = await Promise.all(
    [1, 2].map(() => createFileRecordingStore('user_1').recoverRawTakes(new Set())),
  )
  expect(counts.map(({ imported, failed }) => [imported, failed])).toEqual([
    [1, 0],
    [0, 0],
  ])
})
