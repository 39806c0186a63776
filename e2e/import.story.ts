import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const choose = async (page: Page, name: string) => {
  const asked = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: /^Choose a/ }).click()
  await (await asked).setFiles({ name, mimeType: '', buffer: Buffer.alloc(200_000, 1) })
}

test('a call recording from the computer becomes a meeting with a recap', async ({ page }) => {
  await page.goto('/import')
  await page.getByRole('button', { name: 'Allow' }).click()

  await choose(page, 'Notes of the call.pdf')
  await expect(page.getByText('Cannot import')).toBeVisible()

  await choose(page, 'Zoom call.m4a')
  await expect(page.getByText('Cannot import')).toBeHidden()
  await expect(page.getByText('Zoom call.m4a')).toBeVisible()
  await page.getByRole('textbox', { name: 'Context' }).fill('Budget talk')
  await page.getByRole('button', { name: 'Upload and recap' }).click()
  await expect(page.getByRole('progressbar', { name: 'Uploading' })).toBeVisible()

  await expect(page).toHaveURL(/\/recap\/[^/]+$/)
  await expect(page.getByText('Budget talk')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Summary', exact: true })).toBeVisible({
    timeout: 30_000,
  })
})
