import type { Href } from 'expo-router'

import { layoutFor } from '@/ui/layout/contentColumn'
import type { MenuAction } from '@/ui/stores/actionMenu'

/** Narrow browser windows have no sidebar, which is where the account stands in wide ones. */
export const showHeaderAccount = (platform: string, windowWidth: number): boolean =>
  platform === 'web' && layoutFor(windowWidth) === 'phone'

export const accountActions = (
  navigate: (href: Href) => void,
  signOut: () => void,
): readonly MenuAction[] => [
  { label: 'Settings', icon: 'gearshape', onPress: () => navigate('/settings') },
  { label: 'Identities', icon: 'person.2.fill', onPress: () => navigate('/settings/identities') },
  { label: 'Sign out', onPress: signOut },
]

export function accountInitials(displayName: string | null, email: string | null): string {
  const words = (displayName ?? '').trim().split(/\s+/).filter(Boolean)
  // Spreading keeps a letter or emoji whole that takes two code units.
  const firstOf = (text: string) => [...text][0] ?? ''
  const initials = words.slice(0, 2).map(firstOf).join('')
  return (initials || firstOf((email ?? '').trim()) || 'O').toUpperCase()
}
