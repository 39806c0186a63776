import type { Page } from '@playwright/test'
import jsQR from 'jsqr'
import { PNG } from 'pngjs'

import { expectUsableByEveryone } from './support/accessibility'
import { SCHEMES, showScheme } from './support/schemes'
import { expect, test } from './support/story'

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true })
/** The message in a field's row; a second text only describes the box. */
const told = (page: Page, text: string | RegExp) =>
  page.getByText(text, { exact: true }).filter({ visible: true })
const question = (page: Page) => page.getByText('Discard your changes?')

async function openEditor(page: Page) {
  await page.goto('/card')
  await button(page, 'Edit card').click()
  await expect(page.getByLabel('Headline')).toBeVisible()
}

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 } })

  for (const scheme of SCHEMES) {
    test(`the code can be scanned from the screen, ${scheme}`, async ({ page }) => {
      await page.addInitScript(() => localStorage.setItem('orvo.appearance', 'system'))
      await page.goto('/card')
      await showScheme(page, scheme)
      await expect(
        page.getByRole('img', { name: 'QR code for orvo.example/c/nadia' }),
      ).toBeVisible()
      const { data, width, height } = PNG.sync.read(await page.screenshot())
      const code = jsQR(new Uint8ClampedArray(data), width, height)
      expect(code?.data).toBe('https://orvo.example/c/nadia')
      await expectUsableByEveryone(page)
    })
  }
})

test('the card page is turned off only after asking, and published at once', async ({ page }) => {
  await page.goto('/card')
  const toggle = page.getByRole('switch', { name: 'Card page' })
  await expect(toggle).toBeChecked()
  await toggle.click()
  await button(page, 'Cancel').click()
  await expect(toggle).toBeChecked()
  await toggle.click()
  await button(page, 'Turn off').click()
  await expect(page.getByText('Off', { exact: true })).toBeVisible()
  await expect(toggle).not.toBeChecked()
  await toggle.click()
  await expect(page.getByText('Public', { exact: true })).toBeVisible()
})

test('each identity has a card of its own', async ({ page }) => {
  await page.goto('/card')
  await button(page, 'Switch identity, Personal').click()
  await button(page, /^Kestu/).click()
  await expect(button(page, 'Switch identity, Kestu')).toBeVisible()
  await expect(page.getByRole('link', { name: 'orvo.example/c/nadia-kestu' })).toBeVisible()
})

test('what cannot be saved is told in its row, and the rest is saved', async ({ page }) => {
  await openEditor(page)
  const handle = page.getByRole('textbox', { name: 'Handle' })
  const phone = page.getByRole('textbox', { name: 'Phone' })
  await handle.fill('-ab')
  await expect(told(page, 'Start and end with a letter or digit.')).toBeVisible()
  await handle.fill('lena')
  await phone.fill('12')
  await phone.press('Enter')
  await expect(told(page, /^Start with \+ and the country code/)).toBeVisible()
  await expect(button(page, 'Save card')).toBeDisabled()

  await phone.fill('+44 (0)20 7946 0000')
  await button(page, 'Save card').click()
  const taken = told(page, 'That handle is taken. Try another one.')
  await expect(taken).toBeInViewport()
  await expect(told(page, 'Handle: That handle is taken. Try another one.')).toBeVisible()
  await handle.fill('nadia-r')
  await expect(taken).toBeHidden()
  await handle.fill('LENA')
  await expect(taken).toBeVisible()

  await handle.fill('nadia-r')
  await page.getByLabel('Headline').fill('Calm notes')
  await button(page, 'Save card').click()
  await expect(page).toHaveURL(/\/card$/)
  await expect(page.getByText('Calm notes')).toBeVisible()
  await expect(page.getByRole('link', { name: 'orvo.example/c/nadia-r' })).toBeVisible()
  await button(page, 'Edit card').click()
  await expect(phone).toHaveValue('+442079460000')
})

test('who clicks everything twice still gets into the editor', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await page.goto('/card')
  // The button to save comes to stand where this one was.
  await button(page, 'Edit card').dblclick()
  await expect(button(page, 'Save card')).toBeVisible()
  await page.waitForTimeout(300)
  await expect(page).toHaveURL(/\/card\/edit$/)
})

test('what is typed into the card is still there when the editor is opened another way', async ({
  page,
}) => {
  await openEditor(page)
  const headline = page.getByLabel('Headline')
  await headline.fill('Half a thought')
  await page.getByRole('link', { name: /^Today/ }).click()
  await page.getByRole('button', { name: 'Your account' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Identities' }).click()
  await button(page, 'Actions for Personal').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Edit card' }).click()
  await expect(page).toHaveURL(/\/card\/edit$/)
  await expect(headline).toHaveValue('Half a thought')
  await button(page, 'Cancel').click()
  await button(page, 'Discard').click()
  await expect(page).toHaveURL(/\/card$/)
  await expect(button(page, 'Edit card')).toBeVisible()
})

test('nothing on the way out of the editor loses a word unasked', async ({ page }) => {
  await openEditor(page)
  await button(page, 'Cancel').click()
  await expect(page).toHaveURL(/\/card$/)
  await button(page, 'Edit card').click()
  await page.goBack()
  await expect(page).toHaveURL(/\/card$/)

  await button(page, 'Edit card').click()
  const headline = page.getByLabel('Headline')
  await headline.fill('Half a thought')
  for (const leave of [
    () => button(page, 'Cancel').click(),
    () => page.goBack(),
    () => page.getByRole('link', { name: /^My card/ }).click(),
  ]) {
    await leave()
    await expect(question(page)).toBeVisible()
    await button(page, 'Keep editing').click()
    await expect(question(page)).toBeHidden()
    await expect(page).toHaveURL(/\/card\/edit$/)
    await expect(headline).toHaveValue('Half a thought')
  }

  await test.step('going back from a step on top', async () => {
    await button(page, 'Add photo').click()
    await button(page, 'Get from website').click()
    const step = page.getByRole('dialog', { name: 'Get from website' })
    await expect(step.first()).toBeVisible()
    await page.goBack()
    await expect(step).toHaveCount(0)
    await expect(question(page)).toBeHidden()
    await page.goBack()
    await button(page, 'Keep editing').click()
    await expect(headline).toHaveValue('Half a thought')
  })

  await test.step('a look at another tab', async () => {
    await page.getByRole('link', { name: /^Meetings/ }).click()
    await expect(page).toHaveURL(/\/meetings$/)
    await page.goBack()
    await page.goForward()
    await expect(page).toHaveURL(/\/meetings$/)
    await page.goBack()
    await expect(headline).toHaveValue('Half a thought')
    await expect(question(page)).toBeHidden()
  })

  await test.step('a reload', async () => {
    const asked = page.waitForEvent('dialog')
    await page.evaluate(() => void setTimeout(() => window.location.reload()))
    const dialog = await asked
    expect(dialog.type()).toBe('beforeunload')
    await dialog.dismiss()
    await expect(headline).toHaveValue('Half a thought')
  })

  await page.goBack()
  await button(page, 'Discard').click()
  await expect(page).toHaveURL(/\/card$/)
  await expect(page.getByText('Half a thought')).toBeHidden()
})
