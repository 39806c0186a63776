import type { Page } from '@playwright/test'
import { PNG } from 'pngjs'

import { expectUsableByEveryone } from './support/accessibility'
import { expect, test } from './support/story'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

// What tells a viewer to turn a picture by a quarter: an Exif block with one entry, the orientation.
const QUARTER_TURN = Buffer.from(
  'ffe10022457869660000' + '49492a0008000000' + '0100' + '120103000100000006000000' + '00000000',
  'hex',
)

/**
 * A JPEG as a phone held upright takes it: lying on its side, with a word on how to turn it. Seen
 * upright it is 800 by 1200 pixels, and redder the further down.
 */
async function uprightPhoto(page: Page) {
  const base64 = await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    canvas.width = 1200
    canvas.height = 800
    const context = canvas.getContext('2d')!
    const fade = context.createLinearGradient(0, 0, 1200, 0)
    fade.addColorStop(0, '#000')
    fade.addColorStop(1, '#f00')
    context.fillStyle = fade
    context.fillRect(0, 0, 1200, 800)
    return canvas.toDataURL('image/jpeg', 0.95).split(',')[1]!
  })
  const jpeg = Buffer.from(base64, 'base64')
  const buffer = Buffer.concat([jpeg.subarray(0, 2), QUARTER_TURN, jpeg.subarray(2)])
  return { name: 'IMG_1.jpg', mimeType: 'image/jpeg', buffer }
}

/** Keeps each PNG that the page makes, as text in `pngs`. */
const keepPngs = () => {
  const kept: string[] = []
  const create = URL.createObjectURL.bind(URL)
  URL.createObjectURL = (source: Blob) => {
    if (source.type === 'image/png') {
      const reader = new FileReader()
      reader.onload = () => kept.push(String(reader.result))
      reader.readAsDataURL(source)
    }
    return create(source)
  }
  Object.assign(window, { pngs: kept })
}

test('a photo is cropped with mouse, slider and keys, and shows on the card', async ({ page }) => {
  await page.addInitScript(keepPngs)
  await page.goto('/card')
  await button(page, 'Add photo').click()
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Choose from Photos').click()
  await (await chooser).setFiles(await uprightPhoto(page))

  // Down to where the photo ends: its upper 800 pixels fill the frame, the middle is at 400.
  const stage = page.getByRole('application', { name: /^Photo position/ })
  const { x, y } = (await stage.boundingBox())!
  // Two quick drags are not a double tap.
  for (const end of [150, 300]) {
    await page.mouse.move(x + 150, y + 60)
    await page.mouse.down()
    await page.mouse.move(x + 150, y + end, { steps: 4 })
    await page.mouse.up()
  }
  // As close as it goes, the frame spans 200 pixels; 48 steps move it by one and a half frames.
  const slider = page.getByRole('slider', { name: 'Photo zoom' })
  await slider.click()
  await slider.press('End')
  for (let step = 0; step < 48; step++) await stage.press('ArrowUp')
  await button(page, 'Show small sizes').click()
  await expectUsableByEveryone(page)
  // The second click must not press what lay behind the button.
  await button(page, 'Use photo').dblclick()
  await expect(button(page, 'Change photo')).toBeEnabled()

  const pngs = await page.evaluate(() => (window as unknown as { pngs: string[] }).pngs)
  const sent = PNG.sync.read(Buffer.from(pngs.at(-1)!.split(',')[1]!, 'base64'))
  expect([sent.width, sent.height]).toEqual([200, 200])
  const redInTheMiddle = sent.data[(100 * 200 + 100) * 4]!
  expect(Math.abs(redInTheMiddle - (700 / 1200) * 255)).toBeLessThan(4)
})

async function lookAt(page: Page, address: string) {
  await button(page, 'Get from website').click()
  await page.getByRole('textbox', { name: 'Website' }).fill(address)
  await button(page, 'Find images').click()
}

test('a logo is taken from a website, still or moving, and removed again', async ({ page }) => {
  await page.setViewportSize({ width: 1400, height: 800 })
  await page.goto('/card')
  await button(page, 'Add photo').click()
  await button(page, 'Get from website').click()
  const website = page.getByRole('textbox', { name: 'Website' })
  await expect(website).toBeFocused()
  await page.keyboard.type('kestu.example')
  await page.keyboard.press('Enter')
  await expect(page.getByText('Images from kestu.example')).toBeVisible()
  await expect(button(page, /^Image/)).toHaveCount(4)
  await expectUsableByEveryone(page)
  await button(page, 'Use another website').click()
  await expect(website).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(button(page, 'Add photo')).toBeFocused()

  await page.keyboard.press('Enter')
  await lookAt(page, 'kestu.example')
  await button(page, /^Image 2/).click()
  await button(page, 'Use photo').click()
  await button(page, 'Change photo').click()
  await lookAt(page, 'kestu.example')
  // One that moves is used as it is.
  await button(page, /animated$/).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, 'Change photo').click()
  await button(page, 'Remove photo').click()
  await expect(button(page, 'Add photo')).toBeVisible()
})

test('an identity is added and renamed, its card edited, and archived', async ({ page }) => {
  await page.goto('/settings/identities?add=1')
  await page.getByRole('textbox', { name: 'Label' }).fill('Quire')
  await page.keyboard.press('Enter')
  await button(page, 'Actions for Quire').click()
  await button(page, 'Rename').press('Enter')
  await expect(page.getByRole('textbox', { name: 'Label' })).toBeFocused()
  await page.keyboard.press('ControlOrMeta+A')
  await page.keyboard.type('Choir')
  await page.keyboard.press('Enter')
  await button(page, 'Actions for Choir').click()
  await button(page, 'Edit card').click()
  await expect(page).toHaveURL(/\/card\/edit$/)
  await page.goBack()
  await expect(page).toHaveURL(/\/card$/)
  await expect(button(page, 'Switch identity, Choir')).toBeVisible()

  await button(page, 'Switch identity, Choir').click()
  await button(page, 'Manage identities').click()
  await button(page, 'Actions for Choir').click()
  await button(page, 'Archive').click()
  await expect(button(page, 'Actions for Choir')).toHaveCount(0)
  await expect(button(page, 'Actions for Personal')).toBeVisible()
})
