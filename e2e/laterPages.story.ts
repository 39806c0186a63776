import { expect, test } from './support/story'

const OTHER_PAGES = '**/web/pages-*.js*'

test('once the first page is drawn, the others open without a connection', async ({
  page,
  context,
}) => {
  const fetched = page.waitForEvent('requestfinished', (request) =>
    /\/web\/pages-/.test(request.url()),
  )
  await page.goto('/')
  await fetched
  await context.setOffline(true)
  await page.getByRole('link', { name: /^My card/ }).click()
  await expect(page.getByRole('button', { name: 'Share card' })).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: 'Record a conversation' }).first().click()
  await expect(
    page.getByRole('dialog', { name: 'Record' }).getByRole('button').first(),
  ).toBeVisible()
})

test('a page that could not be fetched says so, and comes when tried again', async ({ page }) => {
  await page.route(OTHER_PAGES, (route) => route.abort())
  await page.goto('/record')
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('link', { name: /^My card/ }).click()
  await expect(page.getByRole('alert')).toContainText('No connection')
  await page.unroute(OTHER_PAGES)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('button', { name: 'Share card' })).toBeVisible()
})

test("a calendar's one-time code leaves the address bar before its page is here", async ({
  page,
}) => {
  await page.route(OTHER_PAGES, (route) => route.abort())
  await page.goto(`/oauth/callback?code=abc&state=w.${'a'.repeat(40)}`)
  await expect(page.getByRole('alert')).toContainText('No connection')
  await expect(page).toHaveURL(/callback$/)
})

test('the other pages are fetched again by themselves after a passing failure', async ({
  page,
}) => {
  await page.clock.install()
  await page.route(OTHER_PAGES, (route) => route.abort(), { times: 1 })
  const failed = page.waitForEvent('requestfailed', (request) =>
    /\/web\/pages-/.test(request.url()),
  )
  await page.goto('/')
  await failed
  await expect(page.getByRole('button', { name: 'Record a conversation' }).first()).toBeVisible()
  const fetched = page.waitForEvent('requestfinished', (request) =>
    /\/web\/pages-/.test(request.url()),
  )
  await page.clock.fastForward(10_000)
  await fetched
})
