import type { Page } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { expect, test } from './support/story'

const SIZES = { phone: 390, desk: 1400 }

const rows = (page: Page) => page.getByRole('button', { name: /Opens the meeting$/ })
const row = (page: Page, title: string) =>
  page.getByRole('button', { name: new RegExp(`^${title}.*Opens the meeting$`) })
const searchField = (page: Page) => page.getByRole('searchbox', { name: /^Search meetings/ })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

for (const [name, width] of Object.entries(SIZES)) {
  test.describe(`on a ${name}`, () => {
    test.use({ viewport: { width, height: 844 } })

    test('a meeting is found by a word, under one identity, and opened', async ({ page }) => {
      await page.goto('/meetings')
      await expect(page.getByRole('heading', { name: 'Yesterday' })).toBeVisible()
      await expectUsableByEveryone(page, 'meetings')

      await searchField(page).fill('  MARCO ')
      await expect(row(page, 'Intro call with Marco')).toBeVisible()
      await expect(row(page, 'Launch planning')).toHaveCount(0)
      await searchField(page).fill('nothing like this')
      await expect(page.getByText('No meetings match “nothing like this”.')).toBeVisible()
      await button(page, 'Clear search').click()
      await expect(row(page, 'Launch planning')).toBeVisible()

      await button(page, 'Filter by Kestu').click()
      await expect(row(page, 'Launch planning')).toHaveCount(0)
      await row(page, 'KL Founders Meetup with Lena').click()
      await expect(page).toHaveURL(/\/recap\/mtg_lena/)
    })

    test('of several deleted meetings one is gone already, and one that fails stays picked', async ({
      page,
    }) => {
      await page.goto('/meetings?meetingDeletion=gone_then_failing')
      await expect(rows(page).first()).toBeVisible()
      if (name === 'desk') {
        await row(page, 'Launch planning').click()
        await expect(page).toHaveURL(/\/recap\//)
      }
      await button(page, 'Select meetings').click()
      await expect(button(page, 'Done selecting')).toBeFocused()
      const picked = ['Launch planning', 'Intro call with Marco', 'Depot walk-through'].map(
        (title) => page.getByRole('checkbox', { name: new RegExp(`^${title}`) }),
      )
      for (const box of picked) await box.click()
      await button(page, 'Delete 3 selected').click()
      await expect(page.getByText('Delete 3 meetings?')).toBeVisible()
      await button(page, 'Delete').click()

      await expect(page.getByText('Could not delete 1 meeting')).toBeVisible()
      await expect(page.getByText(/^2 deleted, 1 not deleted\./)).toBeVisible()
      await button(page, 'OK').click()
      // The recap of a meeting that is gone does not stay open beside the list.
      await expect(page).toHaveURL(/\/meetings(\?|$)/)
      await expect(picked[0]!).toHaveCount(0)
      await expect(picked[1]!).toBeChecked()
      await expect(picked[2]!).toHaveCount(0)

      await button(page, 'Delete 1 selected').click()
      await button(page, 'Delete').click()
      await expect(row(page, 'Weekly catch-up')).toBeVisible()
      await expect(row(page, 'Intro call with Marco')).toHaveCount(0)
    })

    test('a voice gets its right name, and a line is heard', async ({ page }) => {
      await page.goto('/recap/mtg_lena?tab=transcript')
      await button(page, 'Change speaker Lena Okafor').first().click()
      await page.getByText('Someone else…').click()
      await page.getByRole('textbox').last().fill(' Ines ')
      await button(page, 'Save').click()
      await expect(button(page, 'Change speaker Ines').first()).toBeFocused()
      // The summary, which is out of sight, has the same notice.
      await expect(
        page.getByText('Speakers changed — Update recap').filter({ visible: true }),
      ).toHaveCount(1)

      await button(page, 'Play from 1:35').click()
      await expect(button(page, 'Pause')).toBeVisible()
      await expect(button(page, 'Play from 1:35')).toHaveAttribute('aria-pressed', 'true')
      await button(page, 'Close player').click()
      await expect(button(page, 'Pause')).toHaveCount(0)
    })
  })
}

test('a search goes through older meetings only when asked to', async ({ page }) => {
  await page.goto('/meetings?olderMeetings=60')
  await searchField(page).fill('warehouse')
  await expect(page.getByText('Searched your 20 most recent meetings.')).toBeVisible()
  await button(page, 'Search older meetings').click()
  await expect(page.getByText('Searched your 40 most recent meetings.')).toBeVisible()
})

test('a window that the first meetings do not fill gets the next ones', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 2400 })
  await page.goto('/meetings?olderMeetings=60')
  const rows = page.getByRole('button', { name: /Opens the meeting$/ })
  await expect.poll(() => rows.count()).toBeGreaterThan(20)
})
