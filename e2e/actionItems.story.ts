import type { Page } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { expect, test } from './support/story'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

test('an action item is handed on, dated and ticked by keyboard alone', async ({ page }) => {
  await page.goto('/recap/mtg_team')
  const owner = button(page, 'Assign an owner to: Update the help pages')
  await owner.focus()
  // Held a little long, it still chooses nobody from the list that it opened.
  for (let times = 0; times < 3; times++) await page.keyboard.down('Enter')
  await expect(page.getByRole('dialog').getByText('Who owns this?')).toBeVisible()
  await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await page.keyboard.press('Tab')
  await button(page, 'Someone else…').focus()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('textbox', { name: 'Who owns this?' })).toBeFocused()
  await page.keyboard.type(' Farid ')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Owner: Farid. Change the owner')).toBeVisible()

  await page.keyboard.press('Tab')
  await button(page, 'Add a due date to: Update the help pages').focus()
  await page.keyboard.press('Enter')
  const sheet = page.getByRole('dialog', { name: 'Due date' })
  await expect(sheet.getByRole('button', { name: /^Today/ })).toBeFocused()
  await expectUsableByEveryone(page, 'due date')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(sheet).toBeHidden()
  await expect(button(page, /^Due .*, in Reminders/)).toHaveCount(3)

  const tick = page.getByRole('checkbox', { name: /Finish the sign-up page/ })
  await page.keyboard.press('Tab')
  await tick.focus()
  await page.keyboard.press('Space')
  await expect(tick).toBeChecked()
  await expect(page.getByRole('checkbox').last()).toHaveAccessibleName(/Book the room/)
  // Its row goes to the done ones a moment later, and the focus goes along.
  await expect(page.getByRole('checkbox').first()).toHaveAccessibleName(/Write the launch message/)
  await expect(tick).toBeFocused()
  await expectUsableByEveryone(page, 'team meeting')
})
