import type { Page } from '@playwright/test'

import { expect, test } from './support/story'

// Chromium's microphone of the tests beeps once a second.

const startRecording = async (page: Page) => {
  await page.goto('/record')
  await page.getByRole('button', { name: 'Allow' }).click()
  await page.getByRole('button', { name: 'Start recording' }).click()
}
const recordFor = (page: Page, time: string) =>
  expect(page.getByText(time, { exact: true })).toBeVisible({ timeout: 20_000 })

/** Plays the only sound file in a folder of the app: how long it is, and how loud at its loudest. */
const listenTo = (page: Page, folder: string) =>
  page.evaluate(async (start) => {
    const answer = <Value>(request: IDBRequest<Value>) =>
      new Promise<Value>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result)
        request.onerror = () => reject(request.error)
      })
    const store = (await answer(indexedDB.open('orvo-files')))
      .transaction('entries')
      .objectStore('entries')
    const keys = (await answer(store.getAllKeys())) as string[]
    const files = keys.filter((key) => key.startsWith(start) && key.endsWith('.webm'))
    if (files.length !== 1) throw new Error(`Found ${files.length} sound files`)
    const { blob } = (await answer(store.get(files[0]!))) as { blob: Blob }
    const sound = await new AudioContext().decodeAudioData(await blob.arrayBuffer())
    return {
      seconds: sound.duration,
      loudest: sound.getChannelData(0).reduce((most, it) => Math.max(most, Math.abs(it)), 0),
    }
  }, `file:///documents/${folder}/`)

test('a conversation is recorded in the browser and becomes a recap', async ({ page }) => {
  await startRecording(page)
  await recordFor(page, '0:04')
  await page.getByRole('button', { name: /^Stop/ }).click()
  await expect(page).toHaveURL(/\/recap\/[^/]+$/)

  const sent = await listenTo(page, 'mock-uploads')
  expect(sent.seconds).toBeGreaterThan(3.5)
  expect(sent.seconds).toBeLessThan(8)
  expect(sent.loudest).toBeGreaterThan(0.05)
})

test('no link starts the microphone', async ({ page }) => {
  await page.goto('/record?start=now')
  await page.getByRole('button', { name: 'Allow' }).click()
  await expect(page.getByText('Ready', { exact: true })).toBeVisible()
})

test('a recording that a reload cuts off is found again, and can still be sent', async ({
  page,
}) => {
  await startRecording(page)
  await recordFor(page, '0:07')
  await page.reload()

  await page.goto('/import')
  await page.getByRole('button', { name: 'Allow' }).click()
  const upload = page.getByRole('button', { name: /^Upload now/ })
  await expect(upload).toBeVisible()
  const found = await listenTo(page, 'recordings')
  expect(found.seconds).toBeGreaterThan(4)
  expect(found.loudest).toBeGreaterThan(0.05)
  await upload.click()
  await expect(async () => {
    expect(await listenTo(page, 'mock-uploads')).toEqual(found)
  }).toPass({ timeout: 15_000 })
})
