import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('the window opens Orvo by itself when the Mac is signed in, and signs both out', async ({
  page,
}) => {
  await page.goto('/?macShell=signed-in')
  await expect(page).toHaveURL(/\/today$/)
  await page.getByRole('button', { name: 'Your account' }).first().click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page.getByText(/^This also signs Orvo for Mac out/)).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).last().click()
  // Signing in goes through the browser, and the window goes on by itself afterwards.
  await expect(page.getByRole('heading', { name: 'Sign in to Orvo' })).toBeVisible()
  await button(page, 'Sign in').click()
  await expect(page.getByText(/^Waiting for you to press Continue/)).toBeVisible()
  await expect(page).toHaveURL(/\/today$/, { timeout: 20_000 })
})

test('a Mac linked in the old way offers the browser and the password', async ({ page }) => {
  await page.goto('/?macShell=old-link')
  await expect(button(page, 'Sign in')).toBeVisible()
  await expect(button(page, 'Use email and password here instead')).toBeVisible()
})

test('a window with another account than the Mac changes over', async ({ page }) => {
  await page.goto('/?macShell=mismatch')
  await expect(page.getByText(/^This window was signed in to a different account/)).toBeVisible({
    timeout: 20_000,
  })
  // Nobody reaches what lies beneath, whatever they press.
  await page.keyboard.press('Tab')
  await expect(page.locator(':focus')).toHaveCount(0)
  await expect(page).toHaveURL(/\/today$/, { timeout: 20_000 })
})

test('a session that the Mac cannot keep ends', async ({ page }) => {
  await page.goto('/?macShell=bind-fails')
  await expect(page.getByText('Orvo could not finish signing in. Try again.')).toBeVisible({
    timeout: 40_000,
  })
})

test('a Mac that stays signed in after a sign-out here is named', async ({ page }) => {
  await page.goto('/?macShell=signout-fails')
  await page.getByRole('button', { name: 'Your account' }).first().click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).last().click()
  // A wish to sign in with another account must not lead back to the old one.
  await button(page, 'Sign in').click()
  await expect(page.getByText(/^You signed out here, but Orvo for Mac is still/)).toBeVisible({
    timeout: 40_000,
  })
})

test("a link alone never signs somebody's Mac in", async ({ page }) => {
  const request = `challenge=${'a'.repeat(42)}A&state=abcdefgh&name=Studio`
  await page.goto(`/mac-sign-in?${request}`)
  await expect(page.getByText('Sign in to Orvo for Mac?')).toBeVisible()
  await button(page, 'Cancel').click()
  await expect(page.getByText('You can close this tab.')).toBeVisible()
  await button(page, 'Back to Today').click()
  await expect(page).toHaveURL(/\/today$/)
  await page.goto(`/mac-sign-in?${request}`)
  await button(page, 'Continue').click()
  await expect(page.getByText('Go back to Orvo for Mac')).toBeVisible()
  // The browser's own question about the Mac's app takes all further clicks.
  await expect(button(page, 'Back to Today')).toBeVisible()
})
