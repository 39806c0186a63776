import { type Browser, expect, type Page, test } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { rmSync, truncateSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'

const MEGABYTES = 350

const MB = 1024 * 1024

/** Takes a file with pauses, as a slow line would, and counts its bytes. */
async function openStorage() {
  const storage = { url: '', receivedBytes: 0, close: () => {} }
  const server = createServer((request, response) => {
    response.setHeader('access-control-allow-origin', '*')
    response.setHeader('access-control-allow-headers', '*')
    response.setHeader('access-control-allow-methods', 'PUT')
    request.on('data', (chunk: Buffer) => {
      const before = storage.receivedBytes
      storage.receivedBytes += chunk.length
      if (Math.floor(before / (10 * MB)) === Math.floor(storage.receivedBytes / (10 * MB))) return
      request.pause()
      setTimeout(() => request.resume(), 100)
    })
    request.on('end', () => response.end())
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  storage.url = `http://127.0.0.1:${(server.address() as AddressInfo).port}/recording`
  storage.close = () => (server.closeAllConnections(), void server.close())
  return storage
}

/** The memory that all processes of the browser hold together, in MB. */
async function memoryOf(browser: Browser): Promise<number> {
  const session = await browser.newBrowserCDPSession()
  const { processInfo } = await session.send('SystemInfo.getProcessInfo')
  await session.detach()
  const ids = processInfo.map(({ id }) => id).join(',')
  const sizes = execFileSync('ps', ['-o', 'rss=', '-p', ids], { encoding: 'utf8' })
  const kilobytes = sizes.trim().split(/\s+/).map(Number)
  return kilobytes.reduce((sum, size) => sum + size, 0) / 1024
}

/** How much more memory the browser takes at most until a text appears. */
async function growthUntil(page: Page, text: string, act: () => Promise<void>): Promise<number> {
  const browser = page.context().browser()!
  const before = await memoryOf(browser)
  let highest = before
  await act()
  while (!(await page.getByText(text).isVisible())) {
    highest = Math.max(highest, await memoryOf(browser))
    await page.waitForTimeout(100)
  }
  return highest - before
}

test('a recording of 350 MB is kept and sent without ever being held in memory', async ({
  playwright,
  launchOptions,
}, testInfo) => {
  test.setTimeout(180_000)
  const storage = await openStorage()
  const file = testInfo.outputPath('Conference.m4a')
  writeFileSync(file, '')
  truncateSync(file, MEGABYTES * MB)
  const profile = testInfo.outputPath('profile')
  const openApp = async () => {
    const context = await playwright.chromium.launchPersistentContext(profile, launchOptions)
    const page = await context.newPage()
    await page.goto(`${process.env.GALLERY_URL}/upload?storage=${storage.url}`)
    await page.getByText('Nothing yet').waitFor()
    return page
  }

  let page = await openApp()
  const keeping = await growthUntil(page, 'Kept', async () => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Choose a recording' }).click()
    await (await chooser).setFiles(file)
  })
  await page.context().close()

  // The next day: only the browser's own store still has it.
  rmSync(file)
  page = await openApp()
  const sending = await growthUntil(page, 'Uploaded, transcribing', () =>
    page.getByRole('button', { name: 'Upload it' }).click(),
  )
  await page.context().close()
  storage.close()

  rmSync(profile, { recursive: true, force: true })

  expect(storage.receivedBytes).toBe(MEGABYTES * MB)
  expect(keeping).toBeLessThan(MEGABYTES / 4)
  expect(sending).toBeLessThan(MEGABYTES / 4)
})
