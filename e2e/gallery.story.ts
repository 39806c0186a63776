import { AxeBuilder } from '@axe-core/playwright'
import { type Page, expect, test } from '@playwright/test'

import { FAMILIES } from './galleryFamilies'

const open = (page: Page, family: string, scheme = 'light') =>
  page.goto(`${process.env.GALLERY_URL}/${family}?scheme=${scheme}`)

for (const width of [390, 1200]) {
  for (const scheme of ['light', 'dark']) {
    for (const family of FAMILIES) {
      test(`${family} at ${width} wide in ${scheme}`, async ({ page }, testInfo) => {
        // The accessibility check reads every element, which takes a busy machine its time.
        test.slow()
        await page.setViewportSize({ width, height: 900 })
        await open(page, family, scheme)
        await expect(page.getByRole('heading', { level: 1 }).first()).toBeVisible()
        await expect(page.locator('html')).toHaveCSS('color-scheme', scheme)

        const { violations } = await new AxeBuilder({ page }).analyze()
        const grave = violations.filter(
          ({ impact }) => impact === 'serious' || impact === 'critical',
        )
        expect(grave.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])).toEqual([])

        // The page scrolls inside the window, so the window grows until the picture holds it all.
        const height = await page.evaluate(() =>
          Math.max(...[...document.querySelectorAll('div, main')].map((part) => part.scrollHeight)),
        )
        await page.setViewportSize({ width, height: Math.max(900, height) })
        const path = testInfo.outputPath(`${family}-${width}-${scheme}.png`)
        await page.screenshot({ path })
        await testInfo.attach('picture', { path, contentType: 'image/png' })
      })
    }
  }
}

test('arrow keys move the choice among segments, and Tab leaves them', async ({ page }) => {
  await open(page, 'controls')
  const ranges = page.getByRole('radiogroup', { name: 'Range', exact: true })
  await ranges.getByRole('radio', { name: 'Week' }).focus()
  await page.keyboard.press('ArrowLeft')
  const all = ranges.getByRole('radio', { name: 'All' })
  await expect(all).toBeChecked()
  await expect(all).toBeFocused()
  await page.keyboard.press('Home')
  await expect(ranges.getByRole('radio', { name: 'Week' })).toBeChecked()
  await page.keyboard.press('Tab')
  await expect(ranges.locator(':focus')).toHaveCount(0)
})

test('a button keeps the keyboard focus through its busy time', async ({ page }) => {
  await open(page, 'controls')
  const save = page.getByRole('button', { name: 'Save', exact: true })
  await save.focus()
  await page.keyboard.press('Enter')
  await expect(save).toBeDisabled()
  await expect(save).toHaveAttribute('aria-busy', 'true')
  await expect(page.getByText('Saved 1 times')).toBeVisible()
  await expect(save).toBeFocused()
})

test('what is wrong with an input is told to screen readers', async ({ page }) => {
  await open(page, 'forms')
  const address = page.getByRole('textbox', { name: 'Card address' })
  await expect(address).toHaveAttribute('aria-invalid', 'true')
  await expect(address).toHaveAccessibleDescription(
    'After orvo.example/. Someone has this address already.',
  )
})

test.describe('by touch', () => {
  test.use({ hasTouch: true, isMobile: true })

  test('a small button answers a finger just above and below it', async ({ page }) => {
    await open(page, 'controls')
    const small = page.getByRole('button', { name: 'Small' })
    const box = await small.boundingBox()
    expect(box?.height).toBe(36)
    const hit = (y: number) =>
      small.evaluate((button, at) => button.contains(document.elementFromPoint(at.x, at.y)), {
        x: (box?.x ?? 0) + 20,
        y: (box?.y ?? 0) + y,
      })
    expect([await hit(-3), await hit(39), await hit(-6)]).toEqual([true, true, false])
  })
})
