import type { HeldTakes, HoldTake } from './takeLocks.types'

const PREFIX = 'orvo-take:'

// Old browsers and pages without a safe connection have no locks; there the types promise too much.
const locks = (): LockManager | undefined => navigator.locks

export const holdTake: HoldTake = (address) => {
  let letGo = () => {}
  const used = new Promise<void>((resolve) => {
    letGo = resolve
  })
  locks()
    ?.request(PREFIX + address, () => used)
    .catch((error: unknown) => console.warn(`[recording] could not hold a take: ${String(error)}`))
  return letGo
}

export const heldTakes: HeldTakes = async () => {
  const { held = [] } = (await locks()?.query()) ?? {}
  return held
    .map(({ name }) => name ?? '')
    .filter((name) => name.startsWith(PREFIX))
    .map((name) => name.slice(PREFIX.length))
}
