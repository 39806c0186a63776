/*
 * Follows a recap from recording to sharing, and through what can happen to it afterwards:
 * renaming, restoring, rewriting, failing and deletion. Most stories open a sample meeting by its
 * address and act through the button and tab helpers, then wait for a text or heading that shows
 * the result. Where the order matters, as with a recap that gets ready under an open dialog, the
 * story first starts the slow work and then acts while it runs. Stories that stub browser
 * functions do so before goto, because init scripts run on page load.
 */
import type { Locator, Page } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { expect, test } from './support/story'

/**
 * The visible filter leaves out hidden buttons of the same name, which would otherwise make a
 * click fail for matching more than one.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true })
const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name })

/** Keeps what the page hands to the system's share sheet, which a test browser has not. */
const catchShared = (page: Page) =>
  page.addInitScript(() => {
    const shared: string[] = []
    Object.assign(window, { shared })
    // It resolves like the real share does after a successful handover, and a share without text
    // is noted as an empty string.
    navigator.share = async ({ text } = {}) => void shared.push(text ?? '')
  })
const sharedTexts = (page: Page) =>
  page.evaluate(() => (window as unknown as { shared: string[] }).shared)

test('a conversation becomes a recap that is read, acted on, heard again and handed on', async ({
  page,
}) => {
  await catchShared(page)
  await page.goto('/record')
  await button(page, 'Allow').click()
  await button(page, 'Start recording').click()
  await expect(page.getByText('0:03', { exact: true })).toBeVisible({ timeout: 20_000 })
  await button(page, /^Stop/).click()

  await expect(page.getByText('Writing your recap…')).toBeVisible()
  await button(page, 'Add who this was with').click()
  const people = page.getByRole('dialog', { name: 'Who was this with?' })
  // Typed while the recap is still being written; the next wait then lets it arrive under the open
  // dialog.
  await people.getByRole('textbox').fill('Marco')
  await expect(
    page.getByText('You talked with them. This is a sample recap.', { exact: true }),
  ).toBeVisible()
  await test.step('the recap got ready under the list of people, which keeps what was typed', async () => {
    await expect(people.getByRole('textbox')).toHaveValue('Marco')
    await expect(people.getByText('Marco Silva')).toBeVisible()
    // Escape leaves the list without choosing Marco, so the promise below still speaks of 'them'.
    await page.keyboard.press('Escape')
    await expect(people).toHaveCount(0)
  })

  await test.step('the user says which voice is theirs, and the promises change sides', async () => {
    await expect(page.getByText('Who promised what')).toBeVisible()
    await button(page, 'This is me: Speaker 2').click()
    await expect(page.getByText('Updating your recap…')).toBeVisible()
    await expect(page.getByRole('heading', { name: 'You owe', exact: true })).toBeVisible()
    await expect(page.getByText('Which speaker is you?')).toBeHidden()
  })

  // The state is part of the checkbox's name, so a tick turns 'Mark done: …' into 'Done: …' and a
  // locator for one state stops matching in the other.
  const promise = (state: string) =>
    page.getByRole('checkbox', { name: `${state}: Send them a short follow-up` })
  await promise('Mark done').click()
  await expect(promise('Done')).toBeChecked()

  await tab(page, /^Transcript/).click()
  await button(page, /^Play from 0:0/)
    .last()
    .click()
  await expect(button(page, 'Pause')).toBeVisible()
  await button(page, 'Close player').click()

  await tab(page, /^Summary/).click()
  await expect(promise('Done')).toBeChecked()
  await button(page, 'Send in Mail').click()
  await expect(page.getByText('Sent · today').filter({ visible: true })).toBeVisible()

  await button(page, 'Share this recap').click()
  await button(page, 'Share…').click()
  // The whole list is compared, so a second share would fail the story as well.
  await expect.poll(() => sharedTexts(page)).toEqual([expect.stringContaining('Send them a short')])
})

for (const width of [390, 1400]) {
  test(`a keyboard alone records, reads and sends in a window ${width} wide`, async ({ page }) => {
    await page.setViewportSize({ width, height: 900 })
    const focus = page.locator(':focus')
    // Presses Tab until the focused control has the wanted name, for up to 20 seconds. Every try
    // begins with a Tab, so a control that already has the focus is passed over and must be
    // reached again.
    const goTo = (name: RegExp) =>
      expect(async () => {
        await page.keyboard.press('Tab')
        await expect(focus).toHaveAccessibleName(name, { timeout: 1 })
      }).toPass({ intervals: [0], timeout: 20_000 })

    await page.goto('/today')
    await expect(page.getByRole('heading', { name: 'You met' })).toBeVisible()
    await goTo(/^Record/)
    await page.keyboard.press('Enter')
    await goTo(/^Allow$/)
    await page.keyboard.press('Enter')
    await goTo(/^Start recording$/)
    await page.keyboard.press('Enter')
    await expect(page.getByText('0:02', { exact: true })).toBeVisible({ timeout: 20_000 })
    // No Tab here: the focus has to move to Stop by itself once recording starts.
    await expect(focus).toHaveAccessibleName(/^Stop/)
    await page.keyboard.press('Enter')
    await expect(page).toHaveURL(/\/recap\//, { timeout: 20_000 })
    await expect(page.getByRole('main').getByRole('heading', { level: 1 }).last()).toBeFocused()
    await expect(button(page, 'Send in Mail')).toBeVisible({ timeout: 20_000 })
    await goTo(/^Send in Mail$/)
    await page.keyboard.press('Enter')
    await expect(page.getByText('Sent · today').filter({ visible: true })).toBeVisible()
  })
}

test('three quick ticks in a team meeting survive a reload', async ({ page }) => {
  await page.goto('/recap/mtg_team')
  const open = page.getByRole('checkbox', { name: /^Mark done/ })
  await expect(open).toHaveCount(4)
  // The names are read before ticking, because open is looked up anew on each use and ticked tasks
  // drop out of it. Of four tasks three are ticked, which leaves the 'Actions, 1 open' below.
  const tasks = await open.evaluateAll((ticks) =>
    ticks.slice(0, 3).map((tick) => tick.getAttribute('aria-label')!.replace('Mark done: ', '')),
  )
  for (const task of tasks) await page.getByRole('checkbox', { name: `Mark done: ${task}` }).click()
  // Reloading while a save is under way could lose a tick, so the story waits for the notice to
  // go.
  await expect(page.getByText('Saving…')).toBeHidden()
  await expect(page.getByRole('heading', { name: 'Actions, 1 open' })).toBeVisible()

  await page.reload()
  await expect(page.getByRole('heading', { name: 'Actions, 1 open' })).toBeVisible()
  for (const task of tasks) {
    await expect(page.getByRole('checkbox', { name: `Done: ${task}` })).toBeChecked()
  }
})

test('an earlier version of a recap comes back', async ({ page }) => {
  const earlier = page.getByText('She asked how recaps reach a whole team.')
  await page.goto('/recap/mtg_lena')
  await button(page, 'More actions').click()
  await button(page, 'Versions…').click()
  await button(page, 'Restore version 1').click()
  // The pattern is anchored because the plain string would match 'Restore version 1' too.
  await button(page, /^Restore version$/).click()
  await expect(page.getByText('Recap restored.')).toBeVisible()
  await expect(earlier).toBeVisible()
  // The second look after a reload tells a stored restore from one that was only shown.
  await page.reload()
  await expect(earlier).toBeVisible()
})

test('a recap is written again with feedback', async ({ page }) => {
  await page.goto('/recap/mtg_lena')
  await button(page, 'Not quite right? Write again with feedback').click()
  await page.getByLabel('What should change? (optional)').fill('Shorter')
  await button(page, 'Write it again').click()
  await expect(page.getByText('Writing your recap…')).toBeVisible()
  await expect(button(page, 'Not quite right? Write again with feedback')).toBeVisible()
})

test('a form that comes back with the recap leaves the keyboard to a name being typed', async ({
  page,
}) => {
  await page.goto('/recap/mtg_lena')
  await button(page, 'Not quite right? Write again with feedback').click()
  await button(page, 'Regenerate the recap').click()
  await button(page, 'Write again').click()
  await button(page, 'Change').click()
  await button(page, 'Add another person').click()
  const name = page.getByRole('dialog').getByRole('textbox')
  await name.fill('Mar')
  // The form's return is the moment at which it could take the focus. It need only be attached, as
  // the dialog lies over it.
  await expect(page.getByLabel('What should change? (optional)')).toBeAttached()
  await expect(name).toBeFocused()
})

test('a transcript stays open and plays on while the recap is written again', async ({ page }) => {
  await page.goto('/recap/mtg_lena?tab=transcript')
  await button(page, 'Play from 0:00').click()
  await button(page, 'More actions').click()
  await button(page, /^Write again with feedback/).click()
  await button(page, 'Write it again').click()

  await expect(page.getByText('Writing your recap…')).toBeVisible()
  const playsOn = async () => {
    await expect(button(page, 'Play from 0:00')).toBeVisible()
    await expect(button(page, 'Pause')).toBeVisible()
  }
  await playsOn()
  // No panel stands on the page while the recap is being written, so the panel's return marks the
  // new recap, and playback is checked on both sides of that change.
  await expect(page.getByRole('tabpanel')).toHaveCount(0)
  await expect(page.getByRole('tabpanel', { name: 'Transcript' })).toBeVisible()
  await playsOn()
})

test('a browser that refuses the clipboard is not taken for one that copied', async ({ page }) => {
  await page.addInitScript(() => {
    // Both ways to copy are shut: the clipboard object is gone and the older command reports
    // failure.
    Object.defineProperty(navigator, 'clipboard', { value: undefined })
    document.execCommand = () => false
  })
  await page.goto('/recap/mtg_lena')
  await button(page, 'More actions').click()
  await button(page, 'Copy all').click()
  await expect(page.getByText('Could not copy the recap. Please try again.')).toBeVisible()
})

test('a meeting is renamed, and deleted once that has been confirmed', async ({ page }) => {
  await page.goto('/recap/mtg_marco')
  await button(page, 'More actions').click()
  await button(page, 'Rename meeting').click()
  await page.getByRole('textbox').last().fill('Fleet routes')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Fleet routes' })).toBeVisible()

  await button(page, 'More actions').click()
  await button(page, 'Delete meeting').click()
  // 'Delete' alone matches any label that contains it, so last picks the confirmation, which comes
  // after the others in the page.
  await button(page, 'Delete').last().click()
  await expect(page).not.toHaveURL(/recap/)
})

test.describe('a failed transcription', () => {
  // The keys go into the address as the transcription state, and the values are what the page has
  // to say in return. Both ok and fails_again start writing; the second differs in that the button
  // comes back.
  const ANSWERS = {
    ok: 'Writing your recap…',
    fails_again: 'Writing your recap…',
    rate_limited:
      'Orvo limits how often a recording can be tried again. You can try again in about 5 hours.',
    already_running:
      'Orvo is already working on this recording. It appears here by itself when it is ready.',
    error: /^Could not try again\. /,
    hang: 'Could not try again. Orvo did not answer in time. Check your connection and try again.',
  }
  for (const [state, answer] of Object.entries(ANSWERS)) {
    test(`tried again answers: ${state}`, async ({ page }) => {
      // The clock is replaced before the app loads so that its timers run on it. In the hang case
      // 20 seconds pass at once instead of being waited for.
      await page.clock.install()
      await page.goto(`/recap/mtg_failed?transcription=${state}`)
      const tryAgain = button(page, 'Try transcribing this recording again')
      await tryAgain.click()
      if (state === 'hang') {
        await expect(tryAgain).toBeDisabled()
        await page.clock.fastForward(20_000)
      }
      await expect(page.getByText(answer)).toBeVisible()
      if (state === 'fails_again') await expect(tryAgain).toBeVisible()
    })
  }

  test('says why it cannot be tried again', async ({ page }) => {
    // The order counts: after the loop the page still shows the last state, consent_missing, and
    // its review button is pressed next.
    for (const [state, reason] of [
      ['audio_gone', /The recording is no longer kept, so Orvo cannot try again\.$/],
      ['not_allowed', /Your account is being deleted, so Orvo cannot try again\.$/],
      ['consent_missing', /To try again, allow AI processing first/],
    ] as const) {
      await page.goto(`/recap/mtg_failed?transcription=${state}`)
      await expect(page.getByText(reason)).toBeVisible()
      await expect(button(page, 'Try transcribing this recording again')).toBeHidden()
    }
    await button(page, 'Review AI processing').click()
    await expect(page).toHaveURL(/\/card$/)
  })
})

test.describe('at a desk', () => {
  test.use({ viewport: { width: 1400, height: 900 } })

  test('the keyboard leads through the tabs, and both views are usable by everyone', async ({
    page,
  }) => {
    await page.goto('/recap/mtg_lena')
    await tab(page, /^Summary/).focus()
    await expectUsableByEveryone(page, 'summary')
    // Arrow right must move the focus, open the other view and put it into the address together.
    await page.keyboard.press('ArrowRight')
    await expect(tab(page, 'Transcript')).toBeFocused()
    await expect(page.getByRole('tabpanel', { name: 'Transcript' })).toBeVisible()
    await expectUsableByEveryone(page, 'transcript')
    await expect(page).toHaveURL(/tab=transcript/)
  })

  test('the keyboard goes on where a control has done its work and gone', async ({ page }) => {
    await page.goto('/recap/mtg_lena')
    // A locator's press focuses the control itself, so it does not matter where the Tab lands.
    const pressNext = async (control: Locator) => {
      // Two presses of Enter in a row would count as one.
      await page.keyboard.press('Tab')
      await control.press('Enter')
    }
    await button(page, /^Confirm: /).press('Enter')
    await expect(button(page, /^Confirm: /)).toHaveCount(0)
    const focus = page.locator(':focus')
    // The pressed button is gone, so the focus must have been handed to the control that shows the
    // source rather than falling back to the body.
    await expect(focus).toHaveAccessibleName(/Shows where this came from$/)

    await pressNext(button(page, /Write again with feedback/))
    await pressNext(button(page, 'Cancel'))
    await expect(focus).toHaveAccessibleName(/Write again with feedback/)

    await pressNext(button(page, 'More actions'))
    await pressNext(button(page, 'Write again with feedback').last())
    await expect(page.getByLabel('What should change? (optional)')).toBeFocused()
  })

  test('a meeting deleted beside the list leaves both', async ({ page }) => {
    await page.goto('/meetings')
    // Looked up inside the list's region, since the opened meeting shows the same title as a
    // heading beside it.
    const row = page.getByRole('region', { name: 'Meetings' }).getByText('Intro call with Marco')
    await row.click()
    await expect(page.getByRole('heading', { name: 'Intro call with Marco' })).toBeVisible()
    await button(page, 'More actions').click()
    await button(page, 'Delete meeting').click()
    await button(page, 'Delete').last().click()
    await expect(row).toBeHidden()
    await expect(page.getByRole('heading', { name: 'Intro call with Marco' })).toBeHidden()
    await expect(page).toHaveURL(/\/meetings$/)
  })
})
