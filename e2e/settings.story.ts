import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const answer = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true })

/** The page came in place of one that stood alone. */
async function leaveToToday(page: Page) {
  await page.getByLabel('Today, back').click()
  await expect(page).toHaveURL(/\/today$/)
  await expect(page.getByRole('navigation')).toBeVisible()
}

test('a calendar is connected once, however often its link comes back', async ({ page }) => {
  await page.goto('/settings/calendars')
  await expect(button(page, /^Disconnect/)).toHaveCount(2)
  await button(page, 'Add another account').click()
  // The sample provider says yes at once and leads back.
  await expect(page).toHaveURL(/\/settings\/calendars$/)
  await expect(button(page, /^Disconnect/)).toHaveCount(3)
  await leaveToToday(page)

  await page.goto(`/oauth/callback?code=abc&state=w.${'a'.repeat(40)}`)
  await expect(page.getByText('Could not connect your calendar')).toBeVisible()
  expect(page.url()).not.toContain('abc')
  await button(page, 'Back to Calendars').click()
  await expect(page).toHaveURL(/\/settings\/calendars$/)
})

test('a fifth calendar account is the last one', async ({ page }) => {
  await page.goto('/settings/calendars?calendar=limit')
  await expect(page.getByText('You can connect up to 5 accounts')).toBeVisible()
  await expect(button(page, 'Add another account')).toHaveCount(0)
  await button(page, /^Disconnect/)
    .last()
    .click()
  await answer(page, 'Disconnect').click()
  await expect(button(page, 'Add another account')).toBeVisible()
})

test('an export goes on while its page is away, and is downloaded from a link of its own', async ({
  page,
  context,
}) => {
  await page.goto('/settings')
  await button(page, 'Export my data').press('Enter')
  await expect(page.getByText('Preparing your export…')).toBeVisible()
  // Not the row below, which deletes the account.
  await expect(page.getByRole('heading', { name: 'Your data' })).toBeFocused()
  await page.getByRole('link', { name: 'Your Macs' }).click()
  await page.goBack()
  await expect(page.getByText('Your export is ready')).toBeVisible({ timeout: 30_000 })
  const tab = context.waitForEvent('page')
  await button(page, 'Download export').click()
  expect((await tab).url()).not.toBe('')
})

test('memory follows the AI permission', async ({ page }) => {
  await page.goto('/settings?transcription=ok')
  const memory = page.getByRole('switch', { name: 'Relationship memory' })
  await expect(memory).toBeEnabled()
  await button(page, 'Withdraw').click()
  await answer(page, 'Withdraw').click()
  await expect(page.getByText('AI processing: Not allowed')).toBeVisible()
  await expect(memory).toBeDisabled()

  await button(page, 'Allow AI processing').click()
  await button(page, 'Allow').click()
  await expect(page.getByText(/^AI processing: Allowed since/)).toBeVisible()
  await expect(memory).toBeEnabled()
})

test('a Mac is linked by its code, listed, and signed out with all others', async ({ page }) => {
  await page.goto('/link?macs=linked')
  const code = page.getByLabel('Code from your Mac')
  await code.fill('rubbish')
  await button(page, 'Continue').click()
  await expect(page.getByText(/^Use the 8 letters/).last()).toBeVisible()
  await code.fill('mptw rxzk')
  await code.press('Enter')
  await expect(page.getByText('This code does not work')).toBeVisible()
  await expect(code).toHaveValue('mptw rxzk')
  await code.fill('mptw rxzl')
  await code.press('Enter')
  await expect(page.getByText('Link this Mac to your Orvo account?')).toBeVisible()
  await button(page, 'Approve').click()
  await button(page, 'Your Macs').click()
  const macs = button(page, /^Unlink/)
  await expect(macs).toHaveCount(3)
  await button(page, 'Sign out of all Macs').click()
  await answer(page, 'Sign out of all Macs').click()
  await expect(page.getByText('3 Macs signed out.')).toBeVisible()
  await expect(macs).toHaveCount(0)
  await leaveToToday(page)
})

test('a deleted account leaves nothing in the browser', async ({ page }) => {
  await page.goto('/settings?transcription=ok')
  await expect(page.getByText(/^AI processing: Allowed/)).toBeVisible()
  await button(page, 'Delete account').click()
  await answer(page, 'Delete account').click()
  await expect(page.getByText('Your account is being deleted')).toBeVisible()
  const kept = await page.evaluate(() => Object.keys(localStorage))
  expect(kept.filter((key) => key !== 'orvo.appearance')).toEqual([])
})

test('the keyboard stays on a switch while its change is saved', async ({ page }) => {
  await page.goto('/settings/calendars')
  const sync = page.getByRole('switch').first()
  await expect(sync).toBeChecked()
  await sync.focus()
  await page.keyboard.press('Space')
  await expect(sync).not.toBeChecked()
  await expect(sync).toBeEnabled()
  await expect(sync).toBeFocused()
})
