import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true })

async function allowAi(page: Page) {
  await expect(page.getByText('Allow AI processing?')).toBeVisible()
  await button(page, 'Allow').click()
}

/** Opens the recorder the way people do, and lets a moment be recorded. */
async function beginRecording(page: Page) {
  await page.goto('/meetings')
  await button(page, 'Record a conversation').click()
  await allowAi(page)
  await button(page, 'Start recording').click()
  await expect(page.getByLabel('Recording time 0:02')).toBeVisible()
}

test('a first recording asks for consent, and becomes a recap', async ({ page }) => {
  await beginRecording(page)
  await button(page, 'Choose who you are with').click()
  await button(page, 'Lena Okafor').click()
  await page.getByRole('switch', { name: 'You told Lena this is recorded' }).click()
  await page.getByLabel('Context').fill('Pier walk')
  await button(page, 'Stop and recap').click()
  await expect(page.getByText('Uploading', { exact: true })).toBeVisible()
  await expect(page).toHaveURL(/\/recap\/[\w-]+$/)
  await expect(page.getByRole('heading', { name: 'Summary', exact: true })).toBeVisible({
    timeout: 30_000,
  })

  // The page it began on lies beneath, and consent is asked once.
  await page.goBack()
  await expect(page).toHaveURL(/\/meetings$/)
  await button(page, 'Record a conversation').click()
  await expect(button(page, 'Start recording')).toBeVisible()
})

test('whoever does not allow AI processing is told what it costs, and finds the way back', async ({
  page,
}) => {
  await page.goto('/meetings')
  await button(page, 'Record a conversation').click()
  await expect(button(page, 'Allow')).toBeVisible()
  await button(page, 'Not now').click()
  await expect(page.getByText('AI processing is off')).toBeVisible()
  await button(page, 'OK').click()
  await expect(page).toHaveURL(/\/today$/)
  await page.goBack()
  await expect(page).toHaveURL(/\/meetings$/)
})

test('a minute is enough to tell Orvo of a conversation that was not recorded', async ({
  page,
}) => {
  await page.goto('/debrief?personId=per_lena')
  await allowAi(page)
  await expect(page.getByText('Say, about Lena')).toBeVisible()
  await expect(page.getByLabel('Time left 1:00')).toBeVisible()
  await button(page, 'Start debrief').click()
  await page.getByRole('radio', { name: 'My team' }).click()
  await expect(page.getByText('What did the team decide?')).toBeVisible()
  await expect(page.getByLabel('Time left 0:57')).toBeVisible()
  await button(page, 'Done, write the recap').click()
  await expect(page).toHaveURL(/\/recap\/[\w-]+$/)
})

test('nothing on the way out takes a running recording along unasked', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 })
  await beginRecording(page)
  const question = page.getByText('Discard this recording?')
  const waysOut = {
    'the close button': () => button(page, 'Discard recording').click(),
    Escape: () => page.keyboard.press('Escape'),
    'the browser’s back button': () => page.goBack(),
  }
  for (const [way, leave] of Object.entries(waysOut)) {
    await test.step(way, async () => {
      await leave()
      await expect(question).toBeVisible()
      await button(page, 'Keep recording').click()
      await expect(question).toBeHidden()
      await expect(page).toHaveURL(/\/record$/)
      await expect(button(page, 'Stop and recap')).toBeVisible()
    })
  }
  await page.goBack()
  await button(page, 'Discard').click()
  await expect(page).toHaveURL(/\/meetings$/)
})

test('a recording goes on while its person looks at another page', async ({ page }) => {
  await beginRecording(page)
  for (const comeBack of [
    () => page.goBack(),
    () => page.getByRole('link', { name: /back$/ }).last().click(),
  ]) {
    await button(page, /^Recording as/).click()
    await button(page, 'Manage identities').click()
    await expect(page).toHaveURL(/\/settings\/identities$/)
    await comeBack()
    await expect(page).toHaveURL(/\/record$/)
    await expect(page.getByText('Discard this recording?')).toBeHidden()
  }

  await button(page, /^Recording as/).click()
  await button(page, 'Manage identities').click()
  await button(page, 'Actions for Personal').click()
  await button(page, 'Edit card').click()
  await expect(page).toHaveURL(/\/record$/)
  await expect(button(page, 'Stop and recap')).toBeVisible()

  // The browser still knows the page that the app has left.
  await page.goForward()
  await expect(page).toHaveURL(/\/settings\/identities$/)
  await expect(button(page, 'Actions for Personal')).toBeVisible()
  await expect(page.getByText('Discard this recording?')).toBeHidden()
  await page.goBack()
  await expect(button(page, 'Stop and recap')).toBeVisible()

  await page.goBack()
  await expect(page.getByText('Discard this recording?')).toBeVisible()
})

test('a page that is reloaded while it records keeps what was said', async ({ page }) => {
  await beginRecording(page)
  await page.reload()
  await page.goto('/import')
  await allowAi(page)
  await expect(page.getByText(/Browser recording · today/).first()).toBeVisible()
  await button(page, 'Upload now').click()
  await expect(page).toHaveURL(/\/recap\/[\w-]+$/)
})
