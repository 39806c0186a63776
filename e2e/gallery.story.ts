import { type Page, expect, test } from '@playwright/test'

import { FAMILIES } from './galleryFamilies'
import { expectUsableByEveryone } from './support/accessibility'
import { SCHEMES, showScheme } from './support/schemes'

const open = (page: Page, family: string) => page.goto(`${process.env.GALLERY_URL}/${family}`)

// One load serves every look: the page follows the window and the system's scheme as it stands.
for (const family of FAMILIES) {
  test(`${family}, narrow and wide, in light and dark`, async ({ page }, testInfo) => {
    await open(page, family)
    await page.getByRole('main').waitFor()
    for (const width of [390, 1200]) {
      await page.setViewportSize({ width, height: 900 })
      for (const scheme of SCHEMES) {
        const look = `${family}-${width}-${scheme}`
        await showScheme(page, scheme)
        await expectUsableByEveryone(page, look)
        await takeWholePicture(page, testInfo.outputPath(`${look}.png`))
      }
    }
  })
}

/** The page scrolls inside the window, so the window grows until the picture holds it all. */
async function takeWholePicture(page: Page, path: string) {
  const window = page.viewportSize()!
  const height = await page.evaluate(() =>
    Math.max(...[...document.querySelectorAll('div, main')].map((part) => part.scrollHeight)),
  )
  await page.setViewportSize({ ...window, height: Math.max(window.height, height) })
  await page.screenshot({ path })
  await page.setViewportSize(window)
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
