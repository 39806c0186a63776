import { EXPORT_CHECK_GIVE_UP_MS, startExportChecks } from './exportChecks'

let mockReturn: () => void
jest.mock('@/platform/onForeground', () => ({
  onForeground: (returned: () => void) => {
    mockReturn = returned
    return () => {}
  },
}))

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

function follow() {
  const began = Date.now()
  const seconds: number[] = []
  const onGiveUp = jest.fn()
  const stop = startExportChecks({
    onGiveUp,
    check: async () => {
      seconds.push((Date.now() - began) / 1000)
      return true
    },
  })
  return { seconds, onGiveUp, stop }
}

test('checks come ever more slowly and end after ten minutes', async () => {
  const { seconds, onGiveUp } = follow()
  await jest.advanceTimersByTimeAsync(EXPORT_CHECK_GIVE_UP_MS + 60_000)
  expect(seconds.slice(0, 7)).toEqual([3, 9, 21, 45, 75, 105, 135])
  expect(seconds.at(-1)).toBeLessThanOrEqual(630)
  expect(onGiveUp).toHaveBeenCalledTimes(1)
})

test('a return to the app checks at once, and one chain goes on', async () => {
  const { seconds, stop } = follow()
  await jest.advanceTimersByTimeAsync(1000)
  mockReturn()
  await jest.advanceTimersByTimeAsync(7000)
  expect(seconds).toEqual([1, 7])
  stop()
  await jest.advanceTimersByTimeAsync(60_000)
  expect(seconds).toEqual([1, 7])
})
