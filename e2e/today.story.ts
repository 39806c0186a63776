import type { Locator, Page } from '@playwright/test'

import { goOffline } from './support/offline'
import { expect, test } from './support/story'

test.use({ timezoneId: 'Asia/Kuala_Lumpur', locale: 'en-GB' })

const OFFLINE = 'No connection. Check your network and try again.'

const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name })
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })

/** Ten in the morning of an ordinary Friday. */
async function openToday(page: Page, switches = '') {
  await page.clock.install({ time: new Date('2026-11-20T10:00:00+08:00') })
  // Nothing leaves the machine: what would open is only noted.
  await page.addInitScript(() => {
    window.open = (url) => {
      document.documentElement.dataset.opened = String(url)
      return { opener: null } as Window
    }
  })
  await page.goto(`/today${switches}`)
  await expect(heading(page, 'You met')).toBeVisible()
}
const opened = (page: Page) => page.locator('html').getAttribute('data-opened')

const todayTab = (page: Page) => page.getByRole('navigation').getByRole('link', { name: /^Today/ })
const promises = (page: Page) => page.getByRole('checkbox', { name: /^(Mark done|Done): / })
/** How far each promise stands below the first; a row that jumps changes it. */
const places = (page: Page) =>
  promises(page).evaluateAll((ticks) => {
    const tops = ticks.map((tick) => tick.getBoundingClientRect().top)
    return tops.map((top) => Math.round(top - tops[0]!))
  })

test('the page opens with all its sections, and its numbers agree with the badge', async ({
  page,
  seen,
}) => {
  await openToday(page)
  for (const section of [
    'Coming up',
    'You met',
    'Next steps due',
    'Promises',
    'No next step agreed',
    'Gone quiet',
  ]) {
    await expect(heading(page, section)).toBeVisible()
  }
  await expect(page.getByText('1 follow-up to send · 1 next step due')).toBeVisible()
  await expect(todayTab(page)).toHaveAccessibleName('Today, 2 items')
  expect(seen.filter((line) => !line.includes('dev-bypass'))).toEqual([])
})

test('a promise is ticked, another removed and brought back, and no row jumps', async ({
  page,
}) => {
  await openToday(page)
  await button(page, /^All promises/).click()
  const before = await places(page)
  expect(before.length).toBeGreaterThan(4)
  const names = await promises(page).evaluateAll((ticks) => ticks.map((tick) => tick.ariaLabel))
  const isOwn = names.map((name) => Boolean(name?.includes('You owe')))
  expect(isOwn.lastIndexOf(true)).toBeLessThan(isOwn.indexOf(false))

  await promises(page).nth(1).click()
  await expect(promises(page).nth(1)).toBeChecked()
  expect(await places(page)).toEqual(before)

  const more = button(page, /^More for: /).nth(2)
  const name = (await more.getAttribute('aria-label'))!.replace('More for: ', '')
  await more.click()
  await button(page.getByRole('dialog'), 'Remove').click()
  const undo = button(page, `Undo remove: ${name}`)
  await expect(undo).toBeFocused()
  expect(await places(page)).toEqual(before)
  await undo.click()
  await expect(undo).toBeHidden()
  await page.clock.runFor(10_000)
  expect(await places(page)).toEqual(before)

  // Who turns elsewhere comes back to what is left to do.
  await page
    .getByRole('navigation')
    .getByRole('link', { name: /^People/ })
    .click()
  await todayTab(page).click()
  await expect(promises(page)).toHaveCount(before.length - 1)
})

test('a next step is agreed, a follow-up sent and somebody quiet reached, and each leaves', async ({
  page,
}) => {
  await openToday(page)
  const agree = button(page, /^Set a next step with Daniel Wong/)
  await agree.click()
  const sheet = page.getByRole('dialog')
  await sheet.getByText('1 week').click()
  await button(sheet, 'Save').click()
  await expect(sheet).toBeHidden()
  await expect(agree).toBeHidden()

  const send = button(page, /^Send on WhatsApp to Lena Okafor, met today/)
  await send.click()
  await expect(send).toBeHidden()
  expect(await opened(page)).toMatch(/^https:\/\/wa\.me\//)
  await expect(todayTab(page)).toHaveAccessibleName('Today, 1 item')

  const reachOut = button(page, 'Reach out to Grace Lim')
  await reachOut.click()
  await button(page.getByRole('dialog'), 'WhatsApp').click()
  await expect(heading(page, 'Gone quiet')).toBeHidden()
})

test('a follow-up written to one person does not go to whoever the meeting is with now', async ({
  page,
}) => {
  await openToday(page)
  const lena = page
    .locator('[data-orvo-today-row]')
    .filter({ has: button(page, /^Send on WhatsApp to Lena Okafor/) })
  await lena.getByRole('link', { name: /Opens the recap$/ }).click()
  await button(page, 'Change who this meeting was with').click()
  await button(page, 'Change to someone else').click()
  await button(page.getByRole('dialog'), 'Daniel Wong').click()
  await expect(page.getByText('You choose who it goes to in Mail')).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: 'Send on WhatsApp', exact: true }).click()
  expect(await opened(page)).toMatch(/^https:\/\/wa\.me\/\?text=Hi%20Lena/)
})

test('a calendar that fails leaves the rest of the page working', async ({ page }) => {
  await openToday(page, '?calendar=events_error')
  await expect(page.getByText('Could not load your coming meetings.')).toBeVisible()
  await button(page, 'Done: Send Farid the rate card').click()
  await expect(heading(page, 'Next steps due')).toBeHidden()
})

test('offline, each action says so in its place', async ({ page }) => {
  await openToday(page)
  await goOffline(page)
  for (const [action, what] of [
    [/^Skip the follow-up to Lena Okafor, met today/, 'skip it'],
    [/^Dismiss: /, 'update the reminder'],
    [/^Not now: no next step with Daniel Wong/, 'skip it'],
    [/^Snooze Grace Lim/, 'snooze'],
  ] as const) {
    const row = page.locator('[data-orvo-today-row]').filter({ has: button(page, action) })
    await button(row, action).click()
    await expect(row.getByText(`Could not ${what}. ${OFFLINE}`)).toBeVisible()
  }
  await promises(page).first().click()
  await expect(page.getByText(`Could not update the promise. ${OFFLINE}`)).toBeVisible()
  await expect(promises(page).first()).not.toBeChecked()
})

test('closing a record gives the focus back to its row, or to the next one', async ({ page }) => {
  await page.setViewportSize({ width: 1400, height: 900 })
  await openToday(page)
  const person = page.getByRole('link', { name: 'Daniel Wong. Opens their page' })
  await person.focus()
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/\/person\//)
  await expect(person).toHaveAttribute('aria-current', 'page')
  const inPane = button(page, /^Keep in touch: /)
  await inPane.focus()
  await page.keyboard.press('Escape')
  await expect(page).toHaveURL(/\/today$/)
  await expect(person).toBeFocused()

  await page.keyboard.press('Enter')
  await button(page, 'Done: Send Farid the rate card').click()
  await expect(heading(page, 'Next steps due')).toBeHidden()
  await inPane.focus()
  await page.keyboard.press('Escape')
  await expect(page.locator('[data-orvo-today-row] :focus')).toBeVisible()
})
