import { type Page, expect } from '@playwright/test'

export const SCHEMES = ['light', 'dark'] as const

const TITLE_COLOR = { light: 'rgb(24, 24, 27)', dark: 'rgb(237, 237, 239)' }

/** Turns the system's scheme, which the component page follows, and waits until the page has turned. */
export async function showScheme(page: Page, scheme: (typeof SCHEMES)[number]) {
  await page.emulateMedia({ colorScheme: scheme })
  await expect(page.locator('h1').first()).toHaveCSS('color', TITLE_COLOR[scheme])
}
