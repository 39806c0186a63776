import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ShareRecap, type ShareMode, shareMode } from './ShareRecap'

let mockClipboard: boolean
const mockCopied: string[] = []
jest.mock('@/platform/sharing/clipboard', () => ({
  copyToClipboard: async (text: string) => {
    if (mockClipboard) mockCopied.push(text)
    return mockClipboard
  },
}))
let mockShare: () => Promise<'shared' | 'dismissed'>
jest.mock('@/platform/sharing/share', () => ({ shareText: () => mockShare() }))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockClipboard = true
  mockCopied.length = 0
  mockShare = async () => 'shared'
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label))
  await pass(0)
}
const shown = (text: string) => screen.queryByText(text) !== null

test.each([
  ['a phone shares', true, false, true, 'share', false],
  ['a wide window copies, and can share', false, true, true, 'copy', true],
  ['a phone’s browser shares', false, false, true, 'share', false],
  ['a browser without sharing copies', false, true, false, 'copy', false],
] as const)('%s', (_who, native, wide, canShare, main, moreWays) => {
  expect(shareMode({ native, wide, canShare })).toEqual({ main, moreWays })
})

function open(mode: ShareMode = { main: 'share', moreWays: false }) {
  const onShared = jest.fn()
  render(
    <ShareRecap
      content={{
        tldr: 'A pilot.',
        theirIntent: { text: 'Soon.', tags: [] },
        keyPoints: [],
        nextStep: null,
        myPromises: [],
      }}
      meeting={{ title: 'Budget', context: null }}
      people={[{ id: 'per_rosa', displayName: 'Rosa Quint', company: null }]}
      on={null}
      today="2026-12-17"
      mode={mode}
      onShared={onShared}
    />,
  )
  return onShared
}

test('what is copied is what is shown, for whoever is chosen', async () => {
  open({ main: 'copy', moreWays: true })
  await press('Copy recap')
  expect(shown('Copied')).toBe(true)
  await press('My team')
  expect(shown('Copied')).toBe(false)
  await press('Copy recap')
  expect(mockCopied.map((text) => text.includes('Their intent'))).toEqual([false, true])
  await pass(2000)
  expect(shown('Copy recap')).toBe(true)
})

test('a recap that cannot be copied is laid open to select from', async () => {
  mockClipboard = false
  open({ main: 'copy', moreWays: false })
  expect(screen.getByLabelText('Show all of the recap')).toBeTruthy()
  await press('Copy recap')
  expect(shown('Couldn’t copy. Press and hold the text above to copy it.')).toBe(true)
  expect(screen.getByText(/^Recap of our meeting/).props.selectable).toBe(true)
})

test('sharing ends the sheet only when something was shared', async () => {
  const onShared = open()
  mockShare = async () => 'dismissed'
  await press('Share…')
  expect(onShared).not.toHaveBeenCalled()
  mockShare = () => Promise.reject(new Error('No sheet'))
  await press('Share…')
  expect(shown('Couldn’t open sharing.')).toBe(true)
  await press('Copy recap')
  expect(mockCopied).toHaveLength(1)
  mockShare = async () => 'shared'
  await press('Share…')
  expect(onShared).toHaveBeenCalledTimes(1)
  expect(shown('Couldn’t open sharing.')).toBe(false)
})
