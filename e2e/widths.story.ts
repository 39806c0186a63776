import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const LANDSCAPE = { width: 1180, height: 820 }
const PORTRAIT = { width: 820, height: 1180 }
const PHONE = { width: 390, height: 844 }

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true })

/** Turns the tablet over and back, and narrows the window to a phone's; `isKept` must hold each time. */
async function turn(page: Page, isKept: () => Promise<void>) {
  for (const size of [PORTRAIT, LANDSCAPE, PHONE, LANDSCAPE]) {
    await isKept()
    await page.setViewportSize(size)
    // What is lost goes with the next drawing.
    await page.waitForTimeout(200)
  }
  await isKept()
}

test.beforeEach(({ page }) => page.setViewportSize(LANDSCAPE))

test('turning a tablet keeps what is being typed and chosen in a list', async ({ page }) => {
  await page.goto('/meetings')
  await button(page, 'Select meetings').click()
  const row = page.getByRole('checkbox', { name: /^Intro call with Marco/ })
  await row.click()
  const search = page.getByPlaceholder('Search meetings')
  await search.pressSequentially('mar')
  await turn(page, async () => {
    await expect(search).toHaveValue('mar')
    await expect(search).toBeFocused()
    await expect(row).toBeChecked()
  })
  await page.keyboard.type('co')
  await expect(search).toHaveValue('marco')
})

test('turning a phone keeps the place on a page, and a record that covers a list ends its selection', async ({
  page,
}) => {
  await page.setViewportSize(PHONE)
  await page.goto('/meetings')
  const row = page.getByRole('button', { name: /^coffee with Daniel/ })
  await row.hover()
  await page.mouse.wheel(0, 200)
  const top = () => row.evaluate((element) => element.getBoundingClientRect().top)
  await expect.poll(top).toBeLessThan(500)
  const before = await top()
  await page.setViewportSize({ width: PHONE.height, height: PHONE.width })
  await page.setViewportSize(PHONE)
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(40)

  await row.click()
  await page.goBack()
  await button(page, 'Select meetings').click()
  await page.goForward()
  await page.goBack()
  await expect(button(page, 'Select meetings')).toBeVisible()
})

test('turning a tablet keeps a form of Today, and the way back still closes it', async ({
  page,
}) => {
  await page.goto('/today')
  await page
    .getByRole('link', { name: /Opens the recap$/ })
    .first()
    .click()
  await page.goBack()
  await button(page, /^Set a next step with/)
    .first()
    .click()
  const step = page.getByRole('textbox', { name: 'Next step' })
  await step.fill('Ring him')
  await turn(page, () => expect(step).toHaveValue('Ring him'))

  await page.setViewportSize(PORTRAIT)
  // The window has taken its new width once the pane beside the list has gone.
  await expect(page.getByText('Choose a meeting or a person to open it here')).toBeHidden()
  await page.goForward()
  await expect(page).toHaveURL(/\/recap\//)
  await expect(step).toHaveCount(0)
  await page.goBack()
  await expect(button(page, /^Set a next step with/).first()).toBeVisible()
})

test('turning a tablet keeps what is open on the page of a person or a meeting', async ({
  page,
}) => {
  await page.goto('/person/per_lena')
  await button(page, /suggested\. Shows where this came from$/).click()
  await button(page, 'Edit').click()
  const wording = page.getByRole('textbox', { name: 'Your wording' })
  await wording.fill('Half a th')
  await turn(page, () => expect(wording).toHaveValue('Half a th'))

  await page.goto('/recap/mtg_lena')
  await button(page, /^Not quite right\?/).click()
  const feedback = page.getByLabel('What should change? (optional)')
  await feedback.fill('Shor')
  await turn(page, async () => {
    await expect(feedback).toHaveValue('Shor')
    await expect(feedback).toBeFocused()
  })

  await page.goto('/recap/mtg_team')
  await button(page, /^Add a due date to/)
    .first()
    .click()
  await turn(page, () => expect(page.getByRole('dialog', { name: 'Due date' })).toBeVisible())
})
