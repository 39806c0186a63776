import { expect, test } from './support/story'

test.use({ viewport: { width: 1200, height: 800 } })

test('a recording is played, sought and silenced by a new recording', async ({ page }) => {
  // The app's players are on no page, so the story keeps hold of them.
  await page.addInitScript(() => {
    const players: HTMLAudioElement[] = []
    Object.assign(window, { players })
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
  await expect.poll(secondsIn).toBeGreaterThanOrEqual(Math.floor(total / 2) - 1)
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

test('a transcript of hours appears while it plays, and each view is found where it was left', async ({
  page,
}) => {
  test.slow()
  const turns = 1200
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch()
    // Before the first line of a sample conversation.
    const body = (await response.text()).replace(
      /(['"])I run operations at/,
      `...Array.from({ length: ${turns} }, (_, turn) => 'Turn ' + turn), $1I run operations at`,
    )
    await route.fulfill({ response, body })
  })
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
