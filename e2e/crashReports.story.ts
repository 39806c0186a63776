import { expect, test } from './support/story'

const REPORTS = 'https://key@reports.example/1'
test.use({ settings: { apiMode: 'mock', sentryDsn: REPORTS } })

test('the crash client comes after the first page, and hears of what failed before', async ({
  page,
}) => {
  const reports: string[] = []
  await page.route('https://reports.example/**', async (route) => {
    reports.push(route.request().postData() ?? '')
    await route.fulfill({ status: 200, body: '{}' })
  })
  // Something falls over as the app draws its first thing, long before the client is there.
  await page.addInitScript(() => {
    const watch = new MutationObserver(() => {
      if (!document.getElementById('root')?.firstChild) return
      watch.disconnect()
      setTimeout(() => {
        throw new TypeError('Jane fell over the cat')
      })
    })
    watch.observe(document, { childList: true, subtree: true })
  })
  await page.goto('/people')
  await expect(page.getByRole('heading', { name: 'People' }).first()).toBeVisible()
  await expect.poll(() => reports.join('')).toContain('"type":"TypeError"')
  expect(reports.join('')).toContain('"handled":false')
  expect(reports.join('')).not.toContain('Jane')
})
