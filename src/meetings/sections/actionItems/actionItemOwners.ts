import type { ActionItem, PersonSummary } from '@/foundations/api/meetingRecords'
import { normalForm } from '@/foundations/words/normalForm'

export const OWNER_NAME_MAX = 100

/** Somebody whom an item's owner can be: the user, or one of the meeting's people. */
export type Candidate = Pick<PersonSummary, 'id' | 'displayName'>
export type OwnerMatch = Candidate & { kind: 'user' | 'person' }
export type OwnerChoice =
  | { name: string; kind: 'user' | 'person'; id: string }
  /** A name that was typed for another item. */
  | { name: string; kind: 'used' }

/** Whom an owner's name means. A first name counts only while it is one person's alone. */
export function matchOwner(
  owner: string | null | undefined,
  user: Candidate | null,
  people: readonly Candidate[],
): OwnerMatch | null {
  const name = normalForm(owner ?? '')
  if (!name) return null
  const candidates: OwnerMatch[] = [
    ...(user ? [{ kind: 'user' as const, id: user.id, displayName: user.displayName }] : []),
    ...people.map(({ id, displayName }) => ({ kind: 'person' as const, id, displayName })),
  ]
  const exact = candidates.find(({ displayName }) => normalForm(displayName) === name)
  if (exact || name.includes(' ')) return exact ?? null
  const called = candidates.filter(
    ({ displayName }) => normalForm(displayName).split(' ')[0] === name,
  )
  return called.length === 1 ? called[0]! : null
}

/** Who may own an item, each name once. */
export function ownerChoices(
  items: readonly ActionItem[],
  user: Candidate | null,
  people: readonly Candidate[],
): OwnerChoice[] {
  const offered: OwnerChoice[] = [
    ...(user ? [{ name: user.displayName, kind: 'user' as const, id: user.id }] : []),
    ...people.map(({ id, displayName }) => ({ name: displayName, kind: 'person' as const, id })),
    ...items
      .filter(({ owner }) => !matchOwner(owner, user, people))
      .map(({ owner }) => ({ name: owner?.trim() ?? '', kind: 'used' as const })),
  ]
  const names = offered.map(({ name }) => normalForm(name))
  return offered.filter((_choice, index) => names[index] && names.indexOf(names[index]) === index)
}

/** A typed name on one line and short enough to be saved; null when nothing is left of it. */
export function cleanOwnerName(text: string): string | null {
  const name = text.trim().replace(/\s+/g, ' ')
  const kept = name.slice(0, OWNER_NAME_MAX)
  // Never half an emoji.
  const whole = kept.length < name.length ? kept.replace(/[\uD800-\uDBFF]$/, '') : kept
  return whole.trim() || null
}
