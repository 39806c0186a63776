import { todayBadge, todayTabLabel } from '@/foundations/words/todayWords'
import { newPeopleBadge, peopleTabLabel, useNewPeopleCount } from '@/people/list/newPeople'
import { useTodayCount } from '@/today/useToday'

/** The four tabs, in the order of the bar. */
export const TABS = [
  {
    name: '(today)',
    label: 'Today',
    href: '/today',
    icon: 'sun.max',
    selected: 'sun.max.fill',
    md: 'sunny',
  },
  {
    name: '(people)',
    label: 'People',
    href: '/people',
    icon: 'person.2',
    selected: 'person.2.fill',
    md: 'group',
  },
  {
    name: '(meetings)',
    label: 'Meetings',
    href: '/meetings',
    icon: 'waveform',
    selected: 'waveform',
    md: 'graphic_eq',
  },
  {
    name: 'card',
    label: 'My card',
    href: '/card',
    icon: 'qrcode',
    selected: 'qrcode',
    md: 'qr_code_2',
  },
] as const

export type Tab = (typeof TABS)[number]

export function useTabBadges(): Partial<Record<Tab['name'], string>> {
  const today = todayBadge(useTodayCount())
  const people = newPeopleBadge(useNewPeopleCount())
  return { '(today)': today ?? undefined, '(people)': people ?? undefined }
}

/** What a screen reader says of a tab that the app draws itself. */
export function spokenTab({ name, label }: Tab, badge: string | undefined): string {
  if (name === '(today)') return todayTabLabel(badge)
  return name === '(people)' ? peopleTabLabel(badge) : label
}
