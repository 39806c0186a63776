/*
 * Opens a page with the API mode set to 'Live' and pins the whole text of the root element, since
 * a string given to toHaveText must match from start to end.
 */
import { expect, test } from './support/story'

test.use({ settings: { apiMode: 'Live' } })

test('a build with a misspelt backend mode says so, and nothing else', async ({ page }) => {
  await page.goto('/meetings')
  await expect(page.locator('#root')).toHaveText(
    [
      'Orvo',
      'Sign-in is not set up',
      'This build of Orvo is missing its sign-in configuration, so it cannot open. Please install the latest version of the app.',
      'PUBLIC_CLERK_PUBLISHABLE_KEY is not set and the API mode is invalid: OrvoApiError: PUBLIC_ORVO_API_MODE must be "mock" or "live", got "Live" [code=not_configured]',
    ].join(''),
  )
})
