import type { Href } from 'expo-router'
import { Platform } from 'react-native'

import { heldPage } from '@/foundations/heldPage'

import { focusNextTitle } from '../focus/keepFocus'

type ModalRouter = { canGoBack?: () => boolean; back: () => void; replace: (href: Href) => void }

/** Closes a modal route. One opened by its address has nothing beneath it: the app's start takes its place. */
export function dismissModal(router: ModalRouter): void {
  if (router.canGoBack?.() ?? true) router.back()
  else router.replace('/')
}

type StackRouter = Record<'dismissTo' | 'push', (href: Href) => void> & { dismissAll: () => void }

/** Closes a modal route onto a page of the tabs. */
export function dismissModalOnto(router: StackRouter, href: Href): void {
  const held = heldPage()
  if (held || Platform.OS !== 'web') return router.dismissTo(held ?? href)
  // In one step the new page would take the place of the one beneath in the browser's history.
  router.dismissAll()
  setTimeout(() => {
    router.push(href)
    focusNextTitle()
  })
}

/** Leaves a modal route for the app's start. */
export const dismissToStart = (router: StackRouter): void =>
  // In a browser "/" only leads on to the page of the tab that is open.
  dismissModalOnto(router, Platform.OS === 'web' ? '/today' : '/')

type Leave = (href: Href, options?: { withAnchor: true }) => void
type LonePageRouter = ModalRouter & Record<'dismissTo' | 'replace', Leave>

/**
 * Leaves a page that stands beside the app. What is open beneath it on a phone must not open twice, and a
 * page opened by a link has nothing beneath it: then the tabs come with the next one, as the way out of it.
 */
export function leaveLonePage(router: LonePageRouter, href: Href = '/'): void {
  const held = heldPage()
  if (held) router.dismissTo(held)
  else if (Platform.OS === 'web') router.replace(href, { withAnchor: true })
  else if (href === '/' && router.canGoBack?.()) router.back()
  else router.dismissTo(href, { withAnchor: true })
}
