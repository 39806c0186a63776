import type { Href } from 'expo-router'
import { store } from 'expo-router/build/global-state/store'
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
 * Opens a page of the tabs. On a phone, navigating from a page above them would open all tabs a second time;
 * a browser keeps that page in its history, as the way back.
 */
export function openInTabs(router: Router, href: Href): void {
  const [, area] = store.getRouteInfo().segments as string[]
  const isAboveTabs = Platform.OS !== 'web' && area !== '(tabs)'
  if (held || isAboveTabs) router.dismissTo(held ?? href)
  else router.navigate(href)
}
