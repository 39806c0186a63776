import type { Href } from 'expo-router'
import { Platform } from 'react-native'

let held: Href | null = null

/** For a page that only closes itself, as while it records: what lies above it leads back to it. */
export function holdPage(page: Href): () => void {
  held = page
  return () => {
    if (held === page) held = null
  }
}

export const heldPage = (): Href | null => held

type Router = Record<'dismissTo' | 'navigate', (href: Href) => void>

/**
 * Opens a page of the tabs. On a phone, navigating alone would open all tabs a second time over a page above
 * them; a browser keeps that page in its history, as the way back.
 */
export function openInTabs(router: Router, href: Href): void {
  if (held) return router.dismissTo(held)
  if (Platform.OS !== 'web') router.dismissTo(href)
  router.navigate(href)
}
