import { createSingleRun } from './singleRun'

function scripted() {
  const ends: (() => void)[] = []
  const single = createSingleRun(() => new Promise<void>((resolve) => void ends.push(resolve)))
  return { single, ends }
}
const settle = () => new Promise((resolve) => setImmediate(resolve))

test('work asked for while it runs follows once, and never beside it', async () => {
  const { single, ends } = scripted()
  const first = single.run()
  void single.run()
  void single.run()
  expect(ends).toHaveLength(1)
  ends[0]!()
  await settle()
  expect(ends).toHaveLength(2)
  ends[1]!()
  await first
  expect(ends).toHaveLength(2)
})

test('stopping waits for what runs and lets nothing follow', async () => {
  const { single, ends } = scripted()
  void single.run()
  void single.run()
  let isQuiet = false
  const stopping = single.stop().then(() => (isQuiet = true))
  await settle()
  expect(isQuiet).toBe(false)
  ends[0]!()
  await stopping
  void single.run()
  await settle()
  expect(ends).toHaveLength(1)
})

test('a failed run does not keep the next one from starting', async () => {
  let runs = 0
  const single = createSingleRun(async () => {
    runs += 1
    if (runs === 1) throw new Error('busy')
  })
  await expect(single.run()).rejects.toThrow('busy')
  await single.run()
  expect(runs).toBe(2)
})
