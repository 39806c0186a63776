import { useRouter } from 'expo-router'
import type { GestureResponderEvent } from 'react-native'

import { PressArea, type PressAreaProps } from '@/ui/controls/PressArea'

import { spokenTab, type Tab } from './tabs'

export type TabBarProps = { current: string; open: (name: string) => void }

type TabLinkProps = TabBarProps & { tab: Tab; badge?: string } & Pick<
    PressAreaProps,
    'style' | 'children'
  >

/** A tab is a link with an address of its own, so that it also opens in a new browser tab. */
export function TabLink({ tab, badge, current, open, ...look }: TabLinkProps) {
  const router = useRouter()
  const isCurrent = current === tab.name

  function press(event: GestureResponderEvent) {
    const { metaKey, ctrlKey, shiftKey } = event.nativeEvent as unknown as MouseEvent
    if (metaKey || ctrlKey || shiftKey) return
    event.preventDefault()
    // As on a phone, pressing the open tab goes back to its list.
    if (isCurrent) router.dismissTo(tab.href)
    else open(tab.name)
  }

  return (
    <PressArea
      {...{ href: tab.href }}
      role="link"
      aria-current={isCurrent ? 'page' : undefined}
      aria-label={spokenTab(tab, badge)}
      onPress={press}
      {...look}
    />
  )
}
