import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

const SIZES = { phone: 390, tablet: 800, desk: 1400 }
const at = (width: number) => ({ width, height: 860 })
const address = (page: Page) => new URL(page.url()).pathname
/** The development build says once that nobody is signed in. */
const ownWarnings = (seen: string[]) => seen.filter((line) => !line.includes('dev-bypass'))

for (const [name, width] of Object.entries(SIZES)) {
  test(`each tab opens at its own address and stays there, ${name}`, async ({ page, seen }) => {
    await page.setViewportSize(at(width))
    await page.goto('/')
    await expect(page).toHaveURL(/\/today$/)
    for (const [tab, path] of [
      ['People', '/people'],
      ['Meetings', '/meetings'],
      ['My card', '/card'],
      ['Today', '/today'],
    ] as const) {
      await page.getByRole('navigation').getByRole('link', { name: tab }).click()
      await expect(page).toHaveURL(new RegExp(`${path}$`))
      await expect(page.getByRole('heading', { name: tab }).first()).toBeVisible()
      // An address that redirects to itself would move on within a moment.
      await page.waitForTimeout(300)
      expect(address(page)).toBe(path)
    }
    expect(ownWarnings(seen)).toEqual([])
  })
}

test('a browser tab tells which page it shows, but not about whom', async ({ page }) => {
  for (const [path, title] of [
    ['/today', 'Today'],
    ['/person/per_lena', 'Person'],
    ['/recap/mtg_lena', 'Meeting'],
    ['/card/edit', 'Your card'],
    ['/settings/macs', 'Your Macs'],
    ['/people/add', 'Add a person'],
    ['/link', 'Link Orvo for Mac'],
  ] as const) {
    await page.goto(path)
    await expect(page).toHaveTitle(`${title} · Orvo`)
  }
})

test('unknown and closed addresses lead back to the start', async ({ page }) => {
  for (const path of ['/nowhere', '/admin', '/admin/users/someone', '/sentry-test']) {
    await page.goto(path)
    await expect(page).toHaveURL(/\/today$/)
  }
})

test('a recap opens beside its list, which keeps its place', async ({ page }) => {
  await page.setViewportSize({ width: 1400, height: 500 })
  await page.goto('/meetings')
  const rows = page.getByRole('button', { name: /Opens the meeting$/ })
  await rows.last().scrollIntoViewIfNeeded()
  const before = await rows.last().boundingBox()
  await rows.last().click()
  await expect(page).toHaveURL(/\/recap\//)
  expect(await rows.last().boundingBox()).toEqual(before)
  const first = page.url()

  await rows.nth(-2).click()
  await expect(page).not.toHaveURL(first)
  // Picking another record takes the place of the first one, so one step back is the list again.
  await page.goBack()
  await expect(page).toHaveURL(/\/meetings$/)
  await page.goForward()
  await expect(page).toHaveURL(/\/recap\//)

  await rows.nth(-2).focus()
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'More actions' }).focus()
  await page.keyboard.press('Escape')
  await expect(page).toHaveURL(/\/meetings$/)
  await expect(rows.nth(-2)).toBeFocused()
})

test('a recap opened by its address stays after a reload and leads back to its list', async ({
  page,
}) => {
  await page.goto('/recap/mtg_lena')
  await expect(page.getByRole('heading', { name: /with Lena/ })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('heading', { name: /with Lena/ })).toBeVisible()
  await page
    .getByRole('button', { name: 'back' })
    .or(page.getByRole('link', { name: 'back' }))
    .first()
    .click()
  await expect(page).toHaveURL(/\/(meetings|today)$/)
})

test("the browser's back button retraces the way through tabs and records", async ({ page }) => {
  await page.goto('/today')
  const tab = (name: string) => page.getByRole('navigation').getByRole('link', { name }).click()
  await tab('Meetings')
  await page
    .getByRole('button', { name: /Opens the meeting$/ })
    .first()
    .click()
  await expect(page).toHaveURL(/\/recap\//)
  await tab('People')
  await expect(page).toHaveURL(/\/people$/)
  for (const path of [/\/recap\//, /\/meetings$/, /\/today$/]) {
    await page.goBack()
    await expect(page).toHaveURL(path)
  }
})

test('a meeting deleted in one tab leaves the other, where it was open', async ({ page }) => {
  await page.setViewportSize(at(SIZES.phone))
  const tab = (name: string) => page.getByRole('navigation').getByRole('link', { name }).click()
  const button = (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true })
  await page.goto('/meetings')
  await button(/KL Founders Meetup with Lena/).click()
  await expect(page).toHaveURL(/\/recap\//)
  await tab('People')
  await button(/^Lena Okafor/).click()
  await button(/KL Founders Meetup with Lena/).click()
  await button('More actions').click()
  await button('Delete meeting').click()
  await button('Delete').click()
  await expect(page).toHaveURL(/\/person\//)
  await tab('Meetings')
  await expect(page).toHaveURL(/\/meetings$/)
  await expect(button(/^Select/)).toBeVisible()
})

test('the way back over a deleted meeting goes on to the pages before it', async ({ page }) => {
  const button = (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true })
  await page.goto('/today')
  await page.getByRole('navigation').getByRole('link', { name: 'Meetings' }).click()
  await button(/KL Founders Meetup with Lena/).click()
  await page.getByRole('link', { name: 'Open Lena Okafor' }).click()
  await button(/KL Founders Meetup with Lena/).click()
  await button('More actions').click()
  await button('Delete meeting').click()
  await button('Delete').click()
  for (const path of [/\/person\//, /\/meetings$/, /\/today$/]) {
    await expect(page).toHaveURL(path)
    await page.goBack()
  }
})

test('a reload keeps a person among the people, and a list has nothing to go back to', async ({
  page,
}) => {
  await page.setViewportSize(at(SIZES.desk))
  await page.goto('/person/per_lena')
  await expect(page.getByRole('heading', { name: 'Lena Okafor' })).toBeVisible()
  const people = page.getByRole('navigation').getByRole('link', { name: 'People' })
  await expect(people).toHaveAttribute('aria-current', 'page')
  await page.getByRole('button', { name: 'People, back' }).click()
  await expect(page).toHaveURL(/\/people$/)

  for (const width of [SIZES.phone, SIZES.tablet]) {
    await page.setViewportSize(at(width))
    await page.goto('/today')
    await expect(page.getByRole('heading', { name: 'Today' })).toBeVisible()
    await expect(page.getByLabel(/back/i)).toHaveCount(0)
  }
})

test('the keyboard stays in place when a recap hides the list and when a dialog closes', async ({
  page,
}) => {
  await page.setViewportSize(at(1200))
  await page.goto('/meetings')
  const row = page.getByRole('button', { name: /Opens the meeting$/ }).first()
  await row.press('Enter')
  await expect(page.getByRole('button', { name: 'Show the list' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(row).toBeFocused()

  // A list hidden by hand stays hidden, so the focus goes to what brings it back.
  await page.setViewportSize(at(1400))
  await row.press('Enter')
  await page.getByRole('button', { name: 'Hide the list' }).click()
  await page.getByRole('button', { name: 'More actions' }).focus()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: 'Show the list' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(row).toBeFocused()

  const record = page.getByRole('button', { name: 'Record a conversation' })
  await page.keyboard.press('Tab')
  await record.press('Enter')
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(record).toBeFocused()
})

test('whoever goes back to a list by keyboard goes on at the row they had opened, or at the next', async ({
  page,
}) => {
  const { keyboard } = page
  const focus = page.locator(':focus')
  const lists = {
    meetings: page.getByRole('button', { name: /^coffee with Daniel/ }),
    today: page.getByRole('link', { name: /^Grace Lim/ }),
    people: page.getByRole('button', { name: /^Daniel Wong/ }),
  }
  for (const [list, row] of Object.entries(lists)) {
    await page.goto(`/${list}`)
    await row.press('Enter')
    await expect(page).toHaveURL(/\/(recap|person)\//)
    await expect(focus).toHaveRole('heading')
    await page.goBack()
    await expect(row).toBeFocused()
  }

  await keyboard.press('Tab')
  const next = (await focus.getAttribute('aria-label'))!
  await keyboard.press('Shift+Tab')
  await keyboard.press('Enter')
  await page.getByRole('button', { name: 'More actions' }).click()
  await page.getByRole('button', { name: 'Delete Daniel' }).click()
  await page.getByRole('button', { name: 'Delete', exact: true }).click()
  await expect(lists.people).toHaveCount(0)
  await expect(focus).toHaveAccessibleName(next)
})

test('the keyboard never walks into the tabs that lie beneath', async ({ page }) => {
  await page.goto('/meetings')
  const row = page.getByRole('button', { name: /Opens the meeting$/ }).first()
  await row.click()
  await page.getByRole('navigation').getByRole('link', { name: 'My card' }).click()
  const edit = page.getByRole('button', { name: 'Edit card' })
  await expect(edit).toBeVisible()
  for (let press = 0; press < 30; press++) {
    await page.keyboard.press('Tab')
    await expect(page.locator('[aria-hidden="true"] :focus')).toHaveCount(0)
  }
})

test('the account menu leads to the settings, from the header or the sidebar', async ({ page }) => {
  for (const width of Object.values(SIZES)) {
    await page.setViewportSize(at(width))
    await page.goto('/meetings')
    await page.getByRole('button', { name: 'Your account' }).click()
    await page.getByRole('dialog').getByRole('button', { name: 'Identities' }).click()
    await expect(page.getByRole('heading', { name: 'Identities' })).toBeVisible()
    await page.getByLabel('Meetings, back').click()
    await expect(page).toHaveURL(/\/meetings$/)
  }
})

test('a modal page closes to what lay beneath it, also when opened by its address', async ({
  page,
}) => {
  await page.setViewportSize(at(SIZES.desk))
  await page.goto('/people/add')
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(page).toHaveURL(/\/today$/)
})

test('a screen that fails says so, and comes back', async ({ page }) => {
  await page.addInitScript(() => {
    const format = Intl.DateTimeFormat.prototype.formatToParts
    const broken = () => {
      throw new Error('The clock fell off the wall')
    }
    Object.assign(window, {
      breakClock: () => (Intl.DateTimeFormat.prototype.formatToParts = broken),
      mendClock: () => (Intl.DateTimeFormat.prototype.formatToParts = format),
    })
  })
  await page.goto('/card')
  await expect(page.getByRole('heading', { name: 'My card' }).first()).toBeVisible()
  // In one step: anything that reads the clock in between would fail before the press.
  await page
    .getByRole('navigation')
    .getByRole('link', { name: 'Meetings' })
    .evaluate((link: HTMLElement) => {
      ;(window as unknown as { breakClock: () => void }).breakClock()
      link.click()
    })
  await expect(page.getByText('Orvo hit a problem')).toBeVisible()
  await page.evaluate('mendClock()')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('sample data comes in a file of its own, and nothing is sent to a live backend', async ({
  page,
}) => {
  const asked: string[] = []
  const scripts = new Map<string, string>()
  page.on('request', (request) => asked.push(request.url()))
  page.on('websocket', (socket) => asked.push(socket.url().replace(/^ws/, 'http')))
  page.on('response', async (response) => {
    if (response.url().endsWith('.js')) scripts.set(response.url(), await response.text())
  })
  await page.goto('/meetings')
  await expect(page.getByText('KL Founders Meetup with Lena').first()).toBeVisible()

  const home = new URL(page.url()).origin
  expect(asked.filter((url) => url.startsWith('http') && !url.startsWith(home))).toEqual([])
  // A live build has the same first file, and no way to the second.
  const withSamples = [...scripts].filter(([, text]) => text.includes('KL Founders Meetup'))
  expect(withSamples.map(([url]) => url)).toEqual([expect.stringContaining('createMockBackend')])
})

test('a sheet goes with the page that the back button leaves', async ({ page }) => {
  await page.goto('/meetings')
  await page
    .getByRole('button', { name: /Opens the meeting$/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'More actions' }).click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/\/meetings$/)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a sheet of a page that stays open in its tab goes as well', async ({ page }) => {
  await page.setViewportSize({ width: 1400, height: 900 })
  await page.goto('/people')
  await page.getByRole('link', { name: /^Today/ }).click()
  await page
    .getByRole('button', { name: /^Set a next step with/ })
    .first()
    .click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/\/people$/)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})
