import type { Page } from '@playwright/test'

import { IdentityService } from './identityService'
import { test as story } from './story'

/** A story that signs in for real; its build needs the PUBLISHABLE_KEY. */
export const test = story.extend<{ identity: IdentityService }>({
  identity: async ({ context }, provide) => {
    const identity = new IdentityService()
    await identity.playIn(context)
    // The service's client takes a browser that is driven for one without a connection.
    await context.addInitScript(() =>
      Object.defineProperty(Navigator.prototype, 'webdriver', { get: () => false }),
    )
    await provide(identity)
  },
})

export const field = (page: Page, name: string | RegExp) =>
  page.getByRole('textbox', { name, exact: true })
export const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).click()

export { expect } from '@playwright/test'
