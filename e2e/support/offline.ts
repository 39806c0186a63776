import type { Page } from '@playwright/test'

type Fiber = {
  memoizedProps?: { client?: { setConnected?: (isConnected: boolean) => void } }
  child: Fiber | null
  sibling: Fiber | null
}

/** Cuts the sample backend's line. It has no network that the browser could take away. */
export const goOffline = (page: Page) =>
  page.evaluate(() => {
    const root = document.getElementById('root')!
    const key = Object.keys(root).find((name) => name.startsWith('__reactContainer'))!
    const waiting = [(root as unknown as Record<string, Fiber>)[key]!]
    while (waiting.length > 0) {
      const fiber = waiting.pop()!
      const client = fiber.memoizedProps?.client
      if (client?.setConnected) return client.setConnected(false)
      if (fiber.sibling) waiting.push(fiber.sibling)
      if (fiber.child) waiting.push(fiber.child)
    }
    throw new Error('This page has no sample backend')
  })
