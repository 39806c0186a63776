import { readFileSync } from 'node:fs'

import type { FilesNow } from '@/platform/storage/filesNow.types'

import { widgetStore } from './widgetStore'

const mockDisk = new Map<string, string>()
const mockSteps: string[] = []

jest.mock('expo-crypto', () => ({ randomUUID: () => 'a-random-id-of-the-phone' }))
jest.mock('@/platform/storage/files', () => ({ files: { documents: 'file:///app/' } }))
jest.mock('@/platform/storage/filesNow', () => ({
  filesNow: {
    stat: (address) => ({ exists: mockDisk.has(address), sizeInBytes: null, modifiedAt: null }),
    readText: (address) => mockDisk.get(address)!,
    writeText: (address, text) => void mockDisk.set(address, text),
    remove: (address) => void mockDisk.delete(address),
    makeFolder: () => {},
    removeFolder: (folder) =>
      [...mockDisk.keys()]
        .filter((file) => file.startsWith(folder))
        .forEach((file) => mockDisk.delete(file)),
    sharedContainer: (group) => `file:///${group}/`,
  } satisfies Partial<FilesNow>,
}))
jest.mock('@/platform/homeScreen', () => ({
  homeScreen: {
    reloadWidgets: () => mockSteps.push('reload'),
    replaceFile(from: string, to: string) {
      mockDisk.set(to, mockDisk.get(from)!)
      mockDisk.delete(from)
    },
  },
}))

test('the widgets look for files where the app leaves them', () => {
  widgetStore().publish('nadia', [])
  const shared = [...mockDisk.keys()].filter((file) => file.startsWith('file:///group.app.orvo/'))
  const names = shared.map((file) => file.replace('file:///group.app.orvo/', ''))
  expect(names.sort()).toEqual([
    'OrvoPrivate/launch-secret',
    'OrvoWidgets/.owner',
    'OrvoWidgets/cards.json',
  ])
  expect(mockSteps).toEqual(['reload'])

  const widgets = readFileSync('modules/home-screen/extension/SharedFiles.swift', 'utf8')
  expect(widgets).toContain('"OrvoWidgets/cards.json"')
  expect(widgets).toContain('"OrvoPrivate/launch-secret"')
  const ticket = /"(OrvoWidgets\/[^"]*ticket[^"]*)"/.exec(widgets)![1]!
  mockDisk.set(`file:///group.app.orvo/${ticket}`, '{}')
  expect(widgetStore().takeTicket('nadia', 0)).toEqual({ ok: false, reason: 'forged' })

  // What only the app may write does not lie where widgets can.
  widgetStore().clear()
  const left = [...mockDisk.keys()].map((file) => file.split('/').slice(3).join('/'))
  expect(left.sort()).toEqual([
    'app/OrvoPrivate/widget-state.json',
    'group.app.orvo/OrvoWidgets/.owner',
  ])
})
