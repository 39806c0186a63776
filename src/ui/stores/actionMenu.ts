import { createStore } from '@/foundations/createStore'

import { anchorOfFocused, type Anchor } from '../popover/anchor'

export type MenuAction = {
  label: string
  icon?: string
  destructive?: boolean
  onPress: () => void
}

export type ActionMenuRequest = {
  actions: readonly MenuAction[]
  title?: string
  message?: string
  anchor: Anchor | null
}

const store = createStore<ActionMenuRequest | null>(null)

/** Offers a list of actions beside the control that has the focus, or from the bottom on phones. */
export const showActionMenu = (actions: readonly MenuAction[], title?: string, message?: string) =>
  store.set({ actions, title, message, anchor: anchorOfFocused() })

export const actionMenuSnapshot = store.get
export const subscribeActionMenu = store.subscribe
export const dismissActionMenu = () => store.set(null)
