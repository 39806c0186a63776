import type { CrashClient } from './crashClient.types'
import { createWaitingClient } from './waitingClient'

const page = () => new EventTarget() as unknown as Window
const settle = () => jest.advanceTimersByTimeAsync(0)

function scriptedClient() {
  const told: unknown[] = []
  const capture = (what: unknown, hint?: unknown) => void told.push([what, hint])
  return { told, client: { captureException: capture, captureMessage: capture } as never }
}

beforeEach(() => void jest.useFakeTimers())
afterEach(() => void jest.useRealTimers())

test('what fails before the client is there reaches it in order, and nothing twice', async () => {
  const { told, client } = scriptedClient()
  let arrive!: (client: CrashClient) => void
  const window = page()
  const start = jest.fn(() => new Promise<CrashClient>((resolve) => (arrive = resolve)))
  const waiting = createWaitingClient(start, window)

  waiting.captureMessage('app.slow', 'warning')
  const fall = () => window.dispatchEvent(Object.assign(new Event('error'), { error: 'fell' }))
  fall()
  waiting.captureException('refused', { tags: { op: 'send' } })
  expect(told).toEqual([])
  arrive(client)
  await settle()
  fall()
  waiting.captureMessage('app.done')

  expect(told).toEqual([
    ['app.slow', 'warning'],
    ['fell', { mechanism: { type: 'onerror', handled: false } }],
    ['refused', { tags: { op: 'send' } }],
    ['app.done', undefined],
  ])
  expect(start).toHaveBeenCalledTimes(1)
})

test('a client that could not be loaded is tried again, with everything that waits', async () => {
  const { told, client } = scriptedClient()
  const start = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(client)
  const waiting = createWaitingClient(start, page())
  waiting.captureException('refused')
  await settle()
  expect(told).toEqual([])
  await jest.advanceTimersByTimeAsync(30_000)
  expect(told).toEqual([['refused', undefined]])
})
