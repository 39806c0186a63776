import { act, renderHook } from '@testing-library/react-native'

import type { PickedDocument } from '@/platform/sharing/documentPicker.types'

import { emptyMeetingDetails } from '../kit/meetingDraft'
import { activeTakes } from '../store/activeTakes'
import type { RecordingStore, RecordingToSave } from '../store/recordingStore'
import { startedAtFor } from './importState'
import { useImportedFile } from './useImportedFile'

const mockFiles = new Set<string>()
let mockPicked: PickedDocument[] | null | Error = null

jest.mock('expo-crypto', () => ({ randomUUID: () => 'id' }))
jest.mock('@/foundations/reporting/reporting', () => ({
  captureException: () => {},
  captureMessage: () => {},
}))
jest.mock('@/platform/storage/files', () => ({ files: { cache: 'file:///cache/' } }))
jest.mock('@/platform/sharing/sharedPayloads', () => ({ sharedPayloads: null }))
jest.mock('@/platform/storage/filesNow', () => ({
  filesNow: {
    stat: (address: string) => ({ exists: mockFiles.has(address) }),
    filesIn: (folder: string) => [...mockFiles].filter((file) => file.startsWith(folder)),
    remove: (address: string) => void mockFiles.delete(address),
    sharedContainer: () => null,
  },
}))
jest.mock('@/platform/sharing/documentPicker', () => ({
  pickDocument: async () => {
    if (mockPicked instanceof Error) throw mockPicked
    return mockPicked
  },
}))

/** The system's picker leaves a copy, as on phones. */
function copyOf(name: string): PickedDocument {
  const uri = `file:///cache/DocumentPicker/${name}`
  mockFiles.add(uri)
  return { uri, name, mimeType: null, size: 10, lastModified: null, isCopy: true }
}

function open(save: (recording: RecordingToSave) => Promise<unknown> = async () => ({ id: 'r1' })) {
  const store = { save } as unknown as RecordingStore
  const { result, unmount } = renderHook(() => useImportedFile(store, false))
  return {
    file: () => result.current,
    close: unmount,
    async choose(documents: typeof mockPicked) {
      mockPicked = documents
      await act(() => result.current.choose())
      return result.current.state
    },
    save() {
      const { state, save: saveFile } = result.current
      if (!('picked' in state)) throw new Error('No file is chosen')
      return act(() => saveFile(state.picked, { ...emptyMeetingDetails, personName: 'Maya' }))
    },
  }
}

beforeEach(() => {
  mockFiles.clear()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

test('changing one’s mind keeps one copy, and closing keeps none', async () => {
  const screen = open()
  await screen.choose([copyOf('one.m4a')])
  expect(await screen.choose(null)).toMatchObject({ picked: { name: 'one.m4a' } })
  await screen.choose([copyOf('two.m4a')])
  expect([...mockFiles]).toEqual(['file:///cache/DocumentPicker/two.m4a'])
  screen.close()
  expect([...mockFiles]).toEqual([])
})

test('a file that Orvo cannot take is refused and deleted', async () => {
  const state = await open().choose([copyOf('notes.pdf')])
  expect(state).toMatchObject({ status: 'rejected', name: 'notes.pdf' })
  expect([...mockFiles]).toEqual([])
})

test.each([
  ['fails', new Error('no picker')],
  ['returns nothing', []],
])('a picker that %s leaves the chosen file alone', async (_what, outcome) => {
  const screen = open()
  await screen.choose([copyOf('one.m4a')])
  expect(await screen.choose(outcome)).toMatchObject({ picked: { name: 'one.m4a' } })
  expect(screen.file().pickerFailed).toBe(true)
  await screen.choose(null)
  expect(screen.file().pickerFailed).toBe(false)
})

test('a file that could not be saved stays chosen and can be saved again', async () => {
  const saved: RecordingToSave[] = []
  let full = true
  const screen = open(async (recording) => {
    if (full) throw new Error('disk full')
    saved.push(recording)
    return { id: 'r1' }
  })
  await screen.choose([copyOf('Call with Maya.M4A')])
  expect(await screen.save()).toBeNull()
  expect(screen.file().state).toMatchObject({ status: 'save_failed' })
  expect(mockFiles.size).toBe(1)

  full = false
  expect(await screen.save()).toEqual({ id: 'r1' })
  expect(saved).toMatchObject([
    {
      transfer: 'move',
      extension: '.m4a',
      uploadName: 'Call with Maya.M4A',
      personName: 'Maya',
      meeting: { source: 'import' },
    },
  ])
  expect(screen.file().state).toEqual({ status: 'empty' })
})

test('closing the screen while a file is being saved leaves it to the save', async () => {
  let finish = () => {}
  const screen = open(() => new Promise((resolve) => (finish = () => resolve({ id: 'r1' }))))
  await screen.choose([copyOf('one.m4a')])
  const saving = screen.save()
  const [copy] = [...mockFiles]
  expect(activeTakes()).toEqual(new Set([copy]))
  screen.close()
  expect(mockFiles.size).toBe(1)
  finish()
  await saving
  expect(activeTakes().size).toBe(0)
})

test.each([
  ['when its file was written', 5000, 5000],
  ['now, when that lies ahead', 20_000, 10_000],
  ['now, when that is unknown', null, 10_000],
  ['now, when that is nothing', 0, 10_000],
])('an imported conversation began %s', (_when, lastModified, startedAt) => {
  expect(startedAtFor(lastModified, 10_000)).toBe(new Date(startedAt).toISOString())
})
