import { type Locator, type Page, expect, test } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { SCHEMES, showScheme } from './support/schemes'

const open = (page: Page, family: string) => page.goto(`${process.env.GALLERY_URL}/${family}`)

const button = (scope: Page | Locator, name: string) =>
  scope.getByRole('button', { name, exact: true })

const WIDE = { width: 1200, height: 800 }

test('a meeting is renamed from its menu, by keyboard alone', async ({ page }) => {
  await page.setViewportSize(WIDE)
  await open(page, 'overlays')
  await button(page, 'More actions').focus()
  await page.keyboard.press('Enter')

  const menu = page.getByRole('dialog', { name: 'Garden plan' })
  await expect(button(menu, 'Rename meeting')).toBeFocused()
  await page.keyboard.press('Enter')

  const field = page.getByRole('dialog').getByRole('textbox', { name: 'Rename meeting' })
  await expect(field).toBeFocused()
  await page.keyboard.type('Garden party')
  await page.keyboard.press('Enter')

  await expect(page.getByText('Garden party')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(button(page, 'More actions')).toBeFocused()
})

test('a second question with the same words can be saved too', async ({ page }) => {
  await open(page, 'overlays')
  for (const title of ['Garden party', 'Garden plan']) {
    await button(page, 'More actions').click()
    await button(page, 'Rename meeting').click()
    await page.getByRole('textbox').fill(title)
    await button(page, 'Save').click()
    await expect(page.getByText(title)).toBeVisible()
  }
})

test('a meeting is deleted only after a yes', async ({ page }) => {
  await open(page, 'overlays')
  const alert = page.getByRole('dialog', { name: 'Delete this meeting?' })
  const askToDelete = async () => {
    await button(page, 'More actions').click()
    await button(page, 'Delete meeting').click()
    await expect(alert).toBeVisible()
  }

  await askToDelete()
  await page.keyboard.press('Escape')
  await expect(alert).toHaveCount(0)
  await expect(page.getByText('Garden plan')).toBeVisible()

  await askToDelete()
  await page.keyboard.press('Enter')
  await expect(alert).toHaveCount(0)
  await expect(page.getByText('Garden plan')).toBeVisible()

  await askToDelete()
  await button(alert, 'Delete').click()
  await expect(page.getByText('The meeting is deleted')).toBeVisible()
})

test('a sheet follows the hand: a short drag springs back, a long one shuts it', async ({
  page,
}) => {
  await open(page, 'overlays')
  await button(page, 'Send as Studio').click()
  const sheet = page.getByRole('dialog', { name: 'Send as' })
  const title = sheet.getByRole('heading', { name: 'Send as' })
  await page.waitForTimeout(400)
  const rest = (await title.boundingBox())!

  const drag = async (distance: number) => {
    const [x, y] = [rest.x + 20, rest.y + 10]
    await page.mouse.move(x, y)
    await page.mouse.down()
    for (let moved = 0; moved <= distance; moved += 10) {
      await page.mouse.move(x, y + moved)
      await page.waitForTimeout(25)
    }
    expect((await title.boundingBox())!.y).toBeGreaterThan(rest.y + distance / 2)
    await page.waitForTimeout(100)
    await page.mouse.up()
  }

  await drag(60)
  await expect.poll(async () => Math.round((await title.boundingBox())!.y)).toBe(Math.round(rest.y))
  await drag(160)
  await expect(sheet).toHaveCount(0)
  await expect(button(page, 'Send as Studio')).toBeFocused()
})

test('a row of a sheet does what it says once the sheet has gone', async ({ page }) => {
  await open(page, 'overlays')
  await button(page, 'Send as Studio').click()
  await expect(button(page, 'Studio')).toHaveAttribute('aria-pressed', 'true')
  await button(page, 'Private').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(button(page, 'Send as Private')).toBeVisible()
})

test('a popover keeps the keyboard inside and gives it back', async ({ page }) => {
  await page.setViewportSize(WIDE)
  await open(page, 'overlays')
  await button(page, 'Write it again').press('Enter')
  const popover = page.getByRole('dialog', { name: 'Write the recap again' })
  const short = popover.getByRole('radio', { name: 'Short' })
  await expect(short).toBeFocused()

  await page.keyboard.press('Shift+Tab')
  await expect(button(popover, 'Write')).toBeFocused()
  await page.keyboard.press('Tab')
  await expect(short).toBeFocused()
  await page.keyboard.press('ArrowRight')
  await expect(popover.getByRole('radio', { name: 'Long' })).toBeChecked()

  await page.keyboard.press('Escape')
  await expect(popover).toHaveCount(0)
  await expect(button(page, 'Write it again')).toBeFocused()
})

test('people are ticked with the space bar, and a control in a row is not the row', async ({
  page,
}) => {
  await open(page, 'lists')
  const jonas = page.getByRole('checkbox', { name: 'Jonas Okafor' })
  await jonas.press('Space')
  await expect(jonas).toBeChecked()
  await expect(page.getByText('2 selected')).toBeVisible()

  await button(page, 'Unlink this Mac').click()
  await expect(page.getByText('Opened the bin')).toBeVisible()
  const mac = button(page, 'Studio Mac')
  const box = (await mac.boundingBox())!
  // The very edge of the row, outside its button, opens it too.
  await page.mouse.click(box.x - 10, box.y - 6)
  await expect(page.getByText('Opened the Mac')).toBeVisible()
  await mac.focus()
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Tab')
  await expect(mac).toBeFocused()
  await expect(mac, 'its ring lies inside the panel').toHaveCSS('outline-offset', '-4px')
})

test('a link without an address follows the Enter key', async ({ page }) => {
  await open(page, 'text')
  await page.getByRole('link', { name: 'Show more' }).press('Enter')
  await expect(page.getByText('Everything is shown')).toBeVisible()
})

test('a pinned bar stays in sight, and only a hand counts as scrolling', async ({ page }) => {
  await open(page, 'screen')
  const tabs = page.getByRole('radiogroup')
  await expect(tabs).toBeVisible()
  await page.mouse.move(200, 400)
  await page.mouse.wheel(0, 900)
  await expect(page.getByText('Scrolled by hand 1 times')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Garden plan' })).not.toBeInViewport()
  await expect(tabs).toBeInViewport({ ratio: 1 })

  await button(page, 'Back to the top').click()
  await expect(page.getByRole('heading', { name: 'Garden plan' })).toBeInViewport()
  await expect(page.getByText('Scrolled by hand 1 times')).toBeVisible()
})

for (const width of [390, 1200]) {
  test(`menus, sheets and alerts can be used by everyone, ${width} wide`, async ({
    page,
  }, testInfo) => {
    await page.setViewportSize({ width, height: 844 })
    await open(page, 'overlays')
    for (const opener of ['More actions', 'Send as Studio', 'Write it again', 'Offer three']) {
      await button(page, opener).click()
      // Colours are only right once everything has faded in.
      await page.waitForTimeout(400)
      for (const scheme of SCHEMES) {
        await showScheme(page, scheme)
        await expectUsableByEveryone(page, `${opener} in ${scheme}`)
        await page.screenshot({ path: testInfo.outputPath(`${opener} ${scheme}.png`) })
      }
      await page.keyboard.press('Escape')
      await expect(page.getByRole('dialog')).toHaveCount(0)
    }
  })
}
