/*
 * Checks the player of a recap: one sound at a time, seeking, long transcripts, links to a line
 * and scrolling along on a phone. Long conversations are made by talkLong, which rewrites the
 * app's scripts as they load and so has to run before goto. Positions are then compared on the
 * page, mostly by waiting until something settles or moves on, since playback goes on while the
 * story looks.
 */
import type { Locator, Page } from '@playwright/test'

import { expect, test } from './support/story'

test.use({ viewport: { width: 1200, height: 800 } })

test('a recording is played, sought and silenced by a new recording', async ({ page }) => {
  // The app's players are on no page, so the story keeps hold of them.
  await page.addInitScript(() => {
    const players: HTMLAudioElement[] = []
    Object.assign(window, { players })
    // The native class is read by extends before the name is replaced, so the subclass still
    // builds a real player; every later new Audio in the page lands in the list.
    window.Audio = class extends Audio {
      constructor(address?: string) {
        super(address)
        players.push(this)
      }
    }
  })
  const sounding = () =>
    page.evaluate(
      () =>
        (window as unknown as { players: HTMLAudioElement[] }).players.filter(
          ({ paused }) => !paused,
        ).length,
    )

  await page.goto('/recap/mtg_lena?tab=transcript')
  await page.getByRole('button', { name: 'Play from 0:00' }).click()
  await expect(page.getByRole('button', { name: 'Pause' })).toBeVisible()
  expect(await sounding()).toBe(1)

  const place = page.getByRole('slider', { name: 'Position in the recording' })
  const secondsIn = async () => Number(await place.getAttribute('aria-valuenow'))
  const total = Number(await place.getAttribute('aria-valuemax'))
  const box = (await place.boundingBox())!
  await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2)
  // Playback has moved on since the click, so only a lower bound holds; the one second less allows
  // for rounding. With a total of 61 that means at least 29.
  await expect.poll(secondsIn).toBeGreaterThanOrEqual(Math.floor(total / 2) - 1)
  // Paused first, so that the position stands still and the key's five seconds can be measured
  // exactly.
  await page.getByRole('button', { name: 'Pause' }).click()
  const before = await secondsIn()
  await place.press('ArrowLeft')
  await expect.poll(secondsIn).toBe(before - 5)
  await page.getByRole('button', { name: 'Play', exact: true }).click()
  await expect.poll(sounding).toBe(1)

  await page.getByRole('button', { name: 'Record a conversation' }).first().click()
  await page.getByRole('button', { name: 'Allow' }).click()
  await expect(page.getByRole('button', { name: 'Start recording' })).toBeVisible()
  expect(await sounding()).toBe(0)
})

/** Puts this many turns before the first line of a sample conversation. */
const talkLong = (page: Page, turns: number) =>
  page.route('**/*.js', async (route) => {
    const response = await route.fetch()
    // Only the first match in a script is replaced, and $1 puts back the quote that was matched.
    // With 1200 turns the new lines run from 'Turn 0' to 'Turn 1199'.
    const body = (await response.text()).replace(
      /(['"])I run operations at/,
      `...Array.from({ length: ${turns} }, (_, turn) => 'Turn ' + turn), $1I run operations at`,
    )
    await route.fulfill({ response, body })
  })

test('a transcript of hours appears while it plays, and each view is found where it was left', async ({
  page,
}) => {
  test.slow()
  const turns = 1200
  await talkLong(page, turns)
  await page.goto('/recap/mtg_lena?tab=transcript')
  await page.getByRole('button', { name: 'Play from 0:00' }).first().click()
  await expect(page.getByRole('button', { name: 'Pause' })).toBeVisible({ timeout: 30_000 })
  const last = page.getByText(`Turn ${turns - 1}`, { exact: true })
  await expect(last).toBeAttached({ timeout: 30_000 })

  await page.getByRole('button', { name: 'Close player' }).click()
  await last.scrollIntoViewIfNeeded()
  await page.getByRole('tab', { name: /^Summary/ }).click()
  await expect(last).not.toBeInViewport()
  await page.getByRole('tab', { name: 'Transcript' }).click()
  await expect(last).toBeInViewport()
})

test('a link to a line arrives exactly there, also hours into a transcript', async ({ page }) => {
  test.slow()
  await talkLong(page, 600)
  const quoted = page.getByRole('group', { name: 'The quoted line' })
  const placeOf = async (line: number) => {
    await page.goto(`/recap/mtg_lena?line=${line}`)
    await expect(quoted).toContainText(`Turn ${line}`, { timeout: 30_000 })
    await expect(quoted).toBeInViewport({ timeout: 30_000 })
    let last: number | undefined
    // The old value is read before the new one is assigned, so the first try compares undefined
    // with a number and fails. It takes two equal readings, 500 ms apart, to call the place
    // settled.
    await expect
      .poll(async () => last === (last = (await quoted.boundingBox())?.y), { intervals: [500] })
      .toBe(true)
    return last
  }
  const early = await placeOf(20)
  for (const line of [39, 580]) expect(await placeOf(line)).toBe(early)
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 700 } })

  test('a recording that plays on moves the page only for those who read along', async ({
    page,
  }) => {
    test.slow()
    await talkLong(page, 300)
    const button = (name: string | RegExp) =>
      page.getByRole('button', { name }).filter({ visible: true })
    const summaryTop = button('Regenerate the recap')
    const feedback = page.getByLabel('What should change? (optional)')
    const staysInSight = async (what: Locator) => {
      const heard = page.locator('[aria-current="true"]')
      // The spoken line has to change twice, which gives the page two occasions to scroll away
      // before the check.
      for (let turns = 0; turns < 2; turns++) {
        const now = await heard.textContent()
        await expect(heard).not.toHaveText(now!)
      }
      await expect(what).toBeInViewport()
    }
    const openForm = async () => {
      await button('More actions').click()
      await button(/^Write again with feedback/)
        .last()
        .click()
    }

    await page.goto('/recap/mtg_lena?tab=transcript')
    await button(/^Play from/)
      .nth(15)
      .click()
    await openForm()
    // The user is at the form, not reading along, so playback must not pull the page away.
    await staysInSight(feedback)

    await button('Write it again').click()
    await button(/^Play from/)
      .nth(15)
      .click()
    await page.getByRole('tab', { name: 'Summary' }).click()
    await expect(summaryTop).toBeInViewport()

    await openForm()
    await button('Write it again').click()
    await button(/^Play from/)
      .nth(15)
      .click()
    await summaryTop.scrollIntoViewIfNeeded()
    await staysInSight(summaryTop)

    await button(/Shows where this came from$/)
      .first()
      .click()
    await button('Open in transcript').click()
    await staysInSight(page.getByRole('group', { name: 'The quoted line' }))
  })
})
