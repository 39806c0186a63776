import { useEffect, useState, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'

export type HostLevel = 'root' | 'route'
export type HostStack = ReturnType<typeof createHostStack>

// Shared by every stack, so that an id names one host in the whole app.
let nextHostId = 1

/** Decides which of several mounted hosts shows a request: the innermost open modal route's. */
export function createHostStack() {
  const entries = createStore<readonly { id: number; level: HostLevel }[]>([])
  const without = (id: number) => entries.get().filter((entry) => entry.id !== id)
  return {
    subscribe: entries.subscribe,
    register(id: number, level: HostLevel): () => void {
      entries.set([...without(id), { id, level }])
      return () => entries.set(without(id))
    },
    has: (id: number) => entries.get().some((entry) => entry.id === id),
    top(): number | null {
      const hosts = entries.get()
      return (hosts.findLast((host) => host.level === 'route') ?? hosts.at(-1))?.id ?? null
    },
  }
}

/** Joins a stack for as long as the calling host is mounted. `onGone` hears the id it leaves. */
export function useHost(
  stack: HostStack,
  level: HostLevel,
  onGone: (id: number) => void,
): { id: number; top: boolean } {
  const [id] = useState(() => nextHostId++)
  useEffect(() => {
    const unregister = stack.register(id, level)
    return () => {
      unregister()
      onGone(id)
    }
  }, [stack, id, level, onGone])
  const top = useSyncExternalStore(stack.subscribe, stack.top, stack.top) === id
  return { id, top }
}
