import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { CopyButton } from './CopyButton'

let mockClipboard = true
const mockCopied: string[] = []
jest.mock('@/platform/sharing/clipboard', () => ({
  copyToClipboard: async (text: string) => {
    if (mockClipboard) mockCopied.push(text)
    return mockClipboard
  },
}))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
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

test('a copy is confirmed for its whole time, however quickly the next one follows', async () => {
  const onResult = jest.fn()
  const draft = { text: 'one' }
  render(<CopyButton text={() => draft.text} what="transcript" onResult={onResult} />)
  await press('Copy transcript')
  draft.text = 'two'
  await pass(1000)
  await press('Copy transcript')
  await pass(1400)
  expect(shown('Copied')).toBe(true)
  await pass(100)
  expect(shown('Copy')).toBe(true)

  mockClipboard = false
  await press('Copy transcript')
  expect(shown('Could not copy')).toBe(true)
  expect(mockCopied).toEqual(['one', 'two'])
  expect(onResult.mock.calls).toEqual([[true], [true], [false]])
})
