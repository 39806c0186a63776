import { expect, test } from './support/story'

test('the app opens', async ({ page }) => {
  await page.goto('/')
  await expect(page.getByText('Orvo').first()).toBeVisible()
})
