/*
 * Drives the people pages the way a user would: searching, adding by hand, by scan or from another
 * page, writing to somebody and deleting. The small locator helpers find controls by role and
 * accessible name, so a story also fails when a control loses its label. Where a story sends
 * messages, window.open is replaced and the address is left on the html element for later checks.
 * The scanning story starts browsers of its own, because the camera picture is a launch option.
 */
import type { Locator, Page } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { filmQrCode } from './support/qrVideo'
import { expect, test } from './support/story'

/**
 * A string name matches any part of the label, whatever its case, so stories pass an anchored
 * pattern where several labels share words.
 */
const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name })
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true })

/** Nothing leaves the machine: what would open is only noted. */
const openNothing = (page: Page) =>
  page.addInitScript(() => {
    // An init script runs only on later page loads, so openNothing has to come before goto. The
    // object returned stands for a window that did open; null would read as a blocked popup.
    window.open = (url) => {
      document.documentElement.dataset.opened = String(url)
      return { opener: null } as Window
    }
  })
const opened = (page: Page) => page.locator('html')

test('people are found by name, e-mail and phone', async ({ page }) => {
  await page.goto('/people')
  const search = page.getByPlaceholder('Search people')
  const rows = button(page, /(Met|meeting|Call|Debrief)/)
  await expect(rows).toHaveCount(7)
  // One try ignores case, one is a piece of an e-mail address and one a phone number with spaces;
  // the last two must both lead to Lena.
  for (const text of ['AISHA', 'lena@brightfin', '+60 12 000 0002']) {
    await search.fill(text)
    await expect(rows).toHaveCount(1)
    await expect(rows).toHaveAccessibleName(text === 'AISHA' ? /^Aisha Karim/ : /^Lena Okafor/)
  }
  await search.fill('nobody at all')
  await expect(page.getByText('No one matches “nobody at all”.')).toBeVisible()
  await button(page, 'Clear search').click()
  await expect(rows).toHaveCount(7)
  await expectUsableByEveryone(page)
})

// Without as const, address would have the type string | RegExp, which goto does not take.
for (const [address, name] of [
  ['/people', 'Search people'],
  ['/meetings', /^Search meetings/],
] as const) {
  test(`a search in ${address} takes every letter, also after scrolling and after Enter`, async ({
    page,
  }) => {
    await page.goto(address)
    const lena = button(page, /Lena Okafor/).first()
    await expect(lena).toBeVisible()
    // The wheel takes effect a little later, so the story waits until Lena's row has moved;
    // otherwise the click could come before any scrolling.
    const before = await lena.boundingBox()
    await page.mouse.move(200, 500)
    await page.mouse.wheel(0, 20)
    await expect.poll(() => lena.boundingBox()).not.toEqual(before)

    const search = page.getByRole('searchbox', { name })
    await search.click()
    // As slow as people are: the list grows shorter between two letters.
    await page.keyboard.type('le', { delay: 200 })
    // Enter must neither clear the box nor take the focus away: only then do 'le' and 'na' add up
    // to 'lena'.
    await page.keyboard.press('Enter')
    await page.keyboard.type('na', { delay: 200 })
    await expect(search).toHaveValue('lena')
  })
}

test('Escape drops a word that is still being composed, and only then closes the form', async ({
  page,
  context,
}) => {
  await page.goto('/people')
  await button(page, 'Add a person').click()
  await field(page, 'Name').fill('Ann ')
  // Playwright's keyboard cannot leave a word half composed, so the composition goes through the
  // DevTools protocol, which Playwright offers for Chromium only.
  const keyboard = await context.newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: 0, selectionEnd: 0 })
  await compose('りい')
  // The composition is emptied between key down and key up, so this Escape belongs to the
  // unfinished word and must leave the form open.
  await page.keyboard.down('Escape')
  await compose('')
  await page.keyboard.up('Escape')
  // A form that closes late would still pass the next check without this pause, as there is no
  // event to wait for when nothing should happen.
  await page.waitForTimeout(300)
  await expect(field(page, 'Name')).toHaveValue('Ann ')
  await page.keyboard.press('Escape')
  await expect(field(page, 'Name')).toHaveCount(0)
})

test('somebody is added by hand, kept close, written to and deleted', async ({ page }) => {
  await openNothing(page)
  await page.goto('/people')
  // Some people press everything twice; the second click must not close what the first one opened.
  await button(page, 'Add a person').dblclick()
  await field(page, 'Email').fill('ann@')
  await field(page, 'Phone').fill('call me')
  await field(page, 'LinkedIn').fill('example.com/ann')
  await page.keyboard.press('Enter')
  await expect(field(page, 'Name')).toHaveAccessibleDescription('Add their name.')
  await expect(field(page, 'Email')).toHaveAccessibleDescription(/^Enter an email address like/)
  await expect(field(page, 'Phone')).toHaveAccessibleDescription(/^Use digits only\./)
  await expect(field(page, 'LinkedIn')).toHaveAccessibleDescription(/Enter their LinkedIn username/)
  await expectUsableByEveryone(page)

  // What was refused is mended right there.
  await page.keyboard.press('ControlOrMeta+A')
  await page.keyboard.type('https://www.linkedin.com/in/ann-lee/')
  await field(page, 'Name').fill('Ann Lee')
  await field(page, 'Email').fill('ann@example.com')
  // The spaces, the dash and the leading 00 have to go: 0060 12-345 6789 becomes 60123456789 in
  // the WhatsApp address below.
  await field(page, 'Phone').fill('0060 12-345 6789')
  await button(page, 'Save person').click()
  await expect(page).toHaveURL(/\/person\/[^/]+$/)
  await expect(heading(page, 'Ann Lee')).toBeVisible()

  await button(page, 'WhatsApp Ann Lee').click()
  await expect(opened(page)).toHaveAttribute('data-opened', 'https://wa.me/60123456789')

  await button(page, 'More actions').click()
  await button(page, 'Delete Ann').click()
  // Watching starts before the deletion, because an error that flashes up and goes would be missed
  // by a check made afterwards.
  const texts = watchTexts(page)
  await button(page.getByRole('alertdialog').or(page.getByRole('dialog')), 'Delete').click()
  await expect(page).toHaveURL(/\/people$/)
  await expect(button(page, /^Lena Okafor/)).toBeVisible()
  await expect(button(page, /^Ann Lee/)).toHaveCount(0)
  expect(await texts()).not.toContain('Could not load')
})

test('a press beside a form keeps what was typed into it', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 })
  await page.goto('/people')
  await button(page, 'Add a person').click()
  await page.getByLabel('Name', { exact: true }).fill('Half a na')
  await page.mouse.click(1100, 400)
  await expect(page).toHaveURL(/\/people\/add$/)
  await expect(page.getByLabel('Name', { exact: true })).toHaveValue('Half a na')
})

test('a next step, a star, a rhythm, a tick and a note stand on the page at once', async ({
  page,
}) => {
  await openNothing(page)
  await page.goto('/today')
  await button(page, /^Set a next step with Daniel Wong/).click()
  await button(page, /^1 week, /).click()
  await button(page, 'Save').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  const openPerson = async (name: RegExp) => {
    await page.getByRole('link', { name: /^People/ }).click()
    await button(page, name).click()
  }
  await openPerson(/^Daniel Wong/)
  await expect(page.getByText(/^Catch up with Daniel · due /)).toBeVisible()
  await button(page, /^Keep in touch: /).click()
  await button(page, /^Every 2 months/).click()
  await expect(button(page, /^Keep in touch: Every 2 months · next by/)).toBeVisible()
  const star = page.getByRole('switch', { name: 'Priority' })
  await star.click()
  await expect(star).toBeChecked()
  const promise = page.getByRole('checkbox', { name: /^(Mark done|Done): / }).first()
  await promise.click()
  await expect(promise).toBeChecked()
  await expect(page.getByText('Done today')).toBeVisible()
  await expectUsableByEveryone(page)

  await page.goBack()
  await openPerson(/^Grace Lim/)
  await button(page, 'Draft a note to Grace Lim').click()
  const note = page.getByRole('dialog')
  await button(note, 'Review permission').click()
  await button(note, /^(Allow|Accept)$/).click()
  await button(note, 'Draft a note').click()
  await button(note, 'Send in WhatsApp').click()
  await expect(opened(page)).toHaveAttribute('data-opened', /^https:\/\/wa\.me\/\d+\?text=/)
  await button(note, 'Close').click()
  await expect(button(page, 'Draft a note to Grace Lim')).toBeVisible()
  await expect(page.getByText('Got in touch on WhatsApp')).toBeVisible()
})

/** Notes every text that shows from now on, however shortly. */
function watchTexts(page: Page) {
  void page.evaluate(() => {
    const seen: string[] = []
    // The list lives on window, so it is lost if a full page load comes between starting and
    // reading.
    Object.assign(window, { seenTexts: seen })
    new MutationObserver(() => seen.push(document.body.innerText)).observe(document.body, {
      childList: true,
      subtree: true,
      characterData: true,
    })
  })
  return () => page.evaluate(() => (window as unknown as { seenTexts: string[] }).seenTexts.join())
}

for (const address of ['/record', '/import']) {
  test(`somebody new is added from ${address} and is chosen there`, async ({ page }) => {
    await page.goto(address)
    await button(page, 'Allow').click()
    if (address === '/import') {
      // The wait is set up before the click and awaited after it; the other way round, the event
      // could be missed.
      const asked = page.waitForEvent('filechooser')
      await button(page, /^Choose a/).click()
      const sound = { name: 'call.m4a', mimeType: '', buffer: Buffer.alloc(200_000, 1) }
      await (await asked).setFiles(sound)
    }
    await button(page, 'Choose who you are with').click()
    await button(page, 'Add someone new').press('Enter')
    await expect(button(page, 'Cancel')).toBeFocused()
    await field(page, 'Name').fill('Ann Lee')
    await button(page, 'Save person').click()
    await expect(page).toHaveURL(new RegExp(`${address}$`))
    await expect(button(page, 'With Ann Lee. Double tap to change.')).toBeVisible()
  })
}

test('a card is scanned with the camera, and nothing is fetched from elsewhere', async ({
  playwright,
  launchOptions,
  app,
}, testInfo) => {
  // The film has to exist before launch, so each code gets its own browser. The code's length
  // names the file: 62.y4m for the card and 27.y4m for the link, so neither overwrites the other.
  const scanFrom = async (code: string) => {
    const film = filmQrCode(code, testInfo.outputPath(`${code.length}.y4m`))
    const browser = await playwright.chromium.launch({
      ...launchOptions,
      args: [...(launchOptions.args ?? []), `--use-file-for-fake-video-capture=${film}`],
    })
    const page = await browser.newPage({ baseURL: app.url })
    const hosts = new Set<string>()
    // Listening starts before goto so that the first request counts; a set keeps one entry per
    // origin, hence the single expected value.
    page.on('request', (request) => hosts.add(new URL(request.url()).origin))
    await page.goto('/people')
    await button(page, 'Add a person').click()
    // Typed before the scan to show that a card fills in its own fields and leaves this one alone.
    await field(page, 'Notes').fill('Met at the fair')
    await button(page, 'Scan a card or QR').click()
    return { page, hosts, close: () => browser.close() }
  }

  const vCard = 'BEGIN:VCARD\r\nFN:Ann Lee\r\nORG:Acme\r\nTEL:+60123456789\r\nEND:VCARD'
  const first = await scanFrom(vCard)
  await expect(field(first.page, 'Name')).toHaveValue('Ann Lee')
  await expect(field(first.page, 'Company')).toHaveValue('Acme')
  await expect(field(first.page, 'Notes')).toHaveValue('Met at the fair')
  expect([...first.hosts]).toEqual([new URL(app.url).origin])
  await first.close()

  const { page, close } = await scanFrom('https://orvo.example/c/Lena')
  await expect(heading(page, 'Lena Okafor')).toBeVisible()
  await expectUsableByEveryone(page)
  await button(page, 'Add Lena').click()
  await expect(field(page, 'Email')).toHaveValue('lena@brightfin.example')
  await close()
})
