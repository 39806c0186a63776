import { Platform } from 'react-native'

import { markTakeActive, markTakeSettled } from '../store/activeTakes'
import { discardPickerCopy, keepCopy, letGoOfCopy, sweepPickerCopies } from './sharedFiles'
import {
  acknowledgeTake,
  dropPendingShares,
  MISSING_REASON,
  NOT_A_RECORDING_REASON,
  readSharedRecording,
  sweepSharedContainer,
  sweepStagingDirectory,
  takeSharedRecording,
  UNREADABLE_REASON,
} from './sharedRecording'
import { shouldOpenImport } from './useSharedImportRedirect'

const mockShared = { items: [] as unknown }
const mockFiles = new Map<string, number | null>()
const mockSettings = { ANDROID_SHARE_IN_ENABLED: true }

jest.mock('expo-router', () => ({}))
jest.mock('@/foundations/reporting/reporting', () => ({ captureException: () => {} }))
jest.mock('@/platform/storage/files', () => ({ files: { cache: 'file:///cache/' } }))
jest.mock('@/platform/sharing/sharedPayloads', () => ({
  sharedPayloads: {
    read: () => mockShared.items,
    clear: () => void (mockShared.items = []),
  },
}))
jest.mock('@/platform/storage/filesNow', () => ({
  filesNow: {
    stat: (address: string) => ({
      exists: mockFiles.has(address),
      sizeInBytes: mockFiles.get(address) ?? null,
      modifiedAt: null,
    }),
    filesIn: (folder: string) => [...mockFiles.keys()].filter((file) => file.startsWith(folder)),
    makeFolder: () => {},
    copy(from: string, to: string) {
      if (from.includes('locked')) throw new Error('no leave to read')
      mockFiles.set(to, from.includes('empty') ? 0 : (mockFiles.get(from) ?? null))
    },
    remove: (address: string) => void mockFiles.delete(address),
    sharedContainer: () => 'file:///private/var/group/',
  },
}))
jest.mock('./sharedSettings', () => ({
  ANDROID_PACKAGE: 'app.orvo',
  SHARED_IMPORTS_DIRECTORY: 'SharedImports',
  get ANDROID_SHARE_IN_ENABLED() {
    return mockSettings.ANDROID_SHARE_IN_ENABLED
  },
}))

const CALL = 'content://calls/one.m4a'
const audio = (value: string) => ({ value, shareType: 'audio', mimeType: 'audio/mp4' })
const staged = () => [...mockFiles.keys()].filter((file) => file.includes('/shared-import/'))

beforeEach(() => {
  mockSettings.ANDROID_SHARE_IN_ENABLED = true
  mockFiles.clear()
  mockFiles.set(CALL, 1000)
  mockShared.items = []
  jest.replaceProperty(Platform, 'OS', 'android')
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  acknowledgeTake(takeSharedRecording())
  jest.restoreAllMocks()
})

test('a shared recording is copied, handed over once and cleared', () => {
  mockShared.items = [audio('content://calls/gone.m4a'), audio(CALL)]
  const taken = takeSharedRecording()
  expect(taken).toMatchObject({
    status: 'taken',
    recording: { name: 'one.m4a', size: 1000, ignoredCount: 1, check: { extension: '.m4a' } },
  })
  expect(mockShared.items).toEqual([])

  acknowledgeTake({ status: 'none' })
  expect(takeSharedRecording()).toBe(taken)
  sweepStagingDirectory(null)
  expect(staged()).toHaveLength(1)

  acknowledgeTake(taken)
  expect(takeSharedRecording()).toEqual({ status: 'none' })
  sweepStagingDirectory(null)
  expect(staged()).toEqual([])
})

test.each([
  ['a link', [{ value: 'https://a.test', shareType: 'url' }], NOT_A_RECORDING_REASON],
  ['a picture', [{ value: 'content://a/1', shareType: 'image' }], NOT_A_RECORDING_REASON],
  ['a file that is gone', audio('content://calls/gone.m4a'), MISSING_REASON],
  ['one of our own files', audio('content://app.orvo.files/one.m4a'), MISSING_REASON],
  ['things of no known shape', [{ value: 7 }, null], UNREADABLE_REASON],
  ['a file that cannot be copied', audio('content://calls/locked.m4a'), UNREADABLE_REASON],
  ['a file without a size', audio('content://calls/unmeasured.m4a'), UNREADABLE_REASON],
  ['a file that turns out empty', audio('content://calls/empty.m4a'), 'This file is empty.'],
])('%s is refused with a reason, and leaves nothing behind', (_name, items, reason) => {
  mockFiles.set('content://calls/locked.m4a', 1000)
  mockFiles.set('content://calls/empty.m4a', 1000)
  mockFiles.set('content://calls/unmeasured.m4a', null)
  mockFiles.set('content://app.orvo.files/one.m4a', 1000)
  mockShared.items = items
  expect(takeSharedRecording()).toMatchObject({ status: 'rejected', reason })
  expect(mockShared.items).toEqual([])
  expect(staged()).toEqual([])
})

test('where sharing is not offered, whatever comes is dropped', () => {
  mockSettings.ANDROID_SHARE_IN_ENABLED = false
  mockShared.items = [audio(CALL)]
  expect(readSharedRecording().status).toBe('unavailable')
  expect(mockShared.items).toEqual([])
  expect(takeSharedRecording()).toEqual({ status: 'none' })
})

test('an iPhone takes only what lies in its shared folder, and leaves only what still waits', () => {
  jest.replaceProperty(Platform, 'OS', 'ios')
  const [call, next] = ['Call%20one.m4a', 'next.m4a'].map((name) => `file:///var/group/${name}`)
  const inFolder = (address = '') => address.replace('file://', 'file:///private')
  mockFiles.set(call!, 1000).set(inFolder(call), 1000).set(inFolder(next), 1000)
  mockFiles.set('file:///var/other/secret.m4a', 1000)
  mockShared.items = [audio('file:///var/other/secret.m4a'), audio(call!)]
  expect(takeSharedRecording()).toMatchObject({ recording: { name: 'Call one.m4a' } })

  mockShared.items = [audio(next!)]
  sweepSharedContainer()
  expect(mockFiles.has(inFolder(call))).toBe(false)
  expect(mockFiles.has(inFolder(next))).toBe(true)
})

test('a share of one account is gone before the next', () => {
  mockShared.items = [audio(CALL)]
  mockFiles.set('file:///cache/shared-import/old.m4a', 5)
  dropPendingShares()
  expect(mockShared.items).toEqual([])
  expect(staged()).toEqual([])
})

test('cleaning up spares what is in use, and never leaves its folder', () => {
  const copies = ['taken', 'chosen', 'kept', 'left'].map(
    (name) => `file:///cache/DocumentPicker/${name}.m4a`,
  )
  const [taken, chosen, kept] = copies as [string, string, string]
  copies.forEach((copy) => mockFiles.set(copy, 5))
  markTakeActive(taken)
  keepCopy(chosen)
  sweepPickerCopies(kept)
  expect([...mockFiles.keys()]).toEqual([CALL, taken, chosen, kept])

  markTakeSettled(taken)
  letGoOfCopy(chosen)
  mockFiles.set('file:///documents/one.m4a', 5)
  discardPickerCopy('file:///cache/DocumentPicker/../../documents/one.m4a')
  discardPickerCopy(kept)
  expect([...mockFiles.keys()]).toEqual([CALL, taken, chosen, 'file:///documents/one.m4a'])
})

test.each([
  ['/today', 'a', null, true],
  ['/today', 'a', 'a', false],
  ['/today', null, 'a', false],
  ['/record', 'a', null, false],
  ['/debrief', 'a', null, false],
  ['/import', 'a', null, false],
])('on %s, with %s waiting after %s, import opens: %s', (pathname, pending, last, opens) => {
  expect(shouldOpenImport(pathname, pending, last)).toBe(opens)
})
