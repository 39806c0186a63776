import { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { ViewerReadiness, type ViewerStatus } from './viewerReadiness'

const failed = (message: string): ViewerStatus => ({
  state: 'failed',
  error: new OrvoApiError('server', message),
})
const SIGNED_OUT = {
  code: 'unauthorized',
  problem: 'unauthenticated',
  message: 'Signed out: this account is no longer active on this phone',
}

function gateWithLog() {
  const gate = new ViewerReadiness()
  const states: string[] = []
  gate.subscribe(() => states.push(gate.current.state))
  return { gate, states }
}

test('callers wait until the backend has accepted the user, or hear why it has not', async () => {
  const { gate, states } = gateWithLog()
  const refused = gate.whenReady()
  const first = failed('first')
  gate.set(first)
  gate.set(first)
  gate.set(failed('second'))
  await expect(refused).rejects.toThrow('first')
  await expect(gate.whenReady()).rejects.toThrow('second')

  gate.set({ state: 'pending' })
  const accepted = gate.whenReady()
  gate.set({ state: 'ready' })
  await accepted
  expect(states).toEqual(['failed', 'failed', 'pending', 'ready'])
})

test('only a failed gate can be tried again, by the newest handler', () => {
  const { gate } = gateWithLog()
  const tries: string[] = []
  gate.onRetry(() => tries.push('old'))
  gate.onRetry(() => tries.push(gate.current.state))
  const { retry } = gate
  retry()
  gate.set({ state: 'ready' })
  retry()
  gate.set(failed('x'))
  retry()
  expect(tries).toEqual(['pending'])
  gate.close()
  retry()
  expect(tries).toEqual(['pending'])
})

test('signing out ends everything that waits or runs, for good', async () => {
  const { gate, states } = gateWithLog()
  const waiting = gate.whenReady()
  let finish = (_value: string) => {}
  const running = gate.guard(new Promise<string>((resolve) => (finish = resolve)))

  gate.set({ state: 'closed', error: new OrvoApiError('server', 'not this one') })
  finish('too late')
  await expect(waiting).rejects.toMatchObject(SIGNED_OUT)
  await expect(running).rejects.toMatchObject(SIGNED_OUT)

  gate.set({ state: 'ready' })
  gate.close()
  await expect(gate.whenReady()).rejects.toMatchObject(SIGNED_OUT)
  await expect(gate.guard(Promise.reject(new Error('unheard')))).rejects.toMatchObject(SIGNED_OUT)
  expect(states).toEqual(['closed'])
})

test('a call that runs while the gate fails comes to its own end', async () => {
  const gate = new ViewerReadiness('ready')
  const running = gate.guard(Promise.resolve().then(() => 'done'))
  gate.set(failed('x'))
  await expect(running).resolves.toBe('done')
})
