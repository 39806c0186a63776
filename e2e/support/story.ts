import { test as base } from '@playwright/test'

import { serve, type BuildSettings } from './serve'

/**
 * A story on sample data, without sign-in: `page.goto('/')` opens the app. Another build is chosen with
 * `test.use({ settings: { apiMode: 'live', … } })`.
 */
export const test = base.extend<
  { seen: string[] },
  { settings: BuildSettings; app: { url: string } }
>({
  settings: [{ apiMode: 'mock' }, { option: true, scope: 'worker' }],
  app: [
    async ({ settings }, provide) => {
      const server = await serve('stories', settings)
      await provide(server)
      await server.close()
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ app }, provide) => provide(app.url),
  /** What the page wrote to its console as an error or warning, and what it threw. */
  seen: async ({ page }, provide) => {
    const seen: string[] = []
    page.on('pageerror', (error) => seen.push(String(error)))
    page.on('console', (message) => {
      if (message.type() === 'error' || message.type() === 'warning') seen.push(message.text())
    })
    await provide(seen)
  },
})

export { expect } from '@playwright/test'
