import { AxeBuilder } from '@axe-core/playwright'
import { type Page, expect } from '@playwright/test'

/** Fails with each element that keeps people with a screen reader, or weak sight, from the page. */
export async function expectUsableByEveryone(page: Page, place?: string) {
  const { violations } = await new AxeBuilder({ page })
    // The newer way opens a second page at each check, to join what it found in frames; Orvo has none.
    .setLegacyMode()
    .options({ resultTypes: ['violations'] })
    .analyze()
  const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  const found = grave.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])
  expect(found, place).toEqual([])
}
