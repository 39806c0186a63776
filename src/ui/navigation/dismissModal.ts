import type { Href } from 'expo-router'

type ModalRouter = { canGoBack?: () => boolean; back: () => void; replace: (href: Href) => void }

/** Closes a modal route. One opened by its address has nothing beneath it: the app's start takes its place. */
export function dismissModal(router: ModalRouter): void {
  if (router.canGoBack?.() ?? true) router.back()
  else router.replace('/')
}
