import type { PersonSummary } from '@/foundations/api/meetingRecords'

export const MEETING_PEOPLE_MAX = 10

/** What can be done with the list of people whom a meeting was with. */
export type PeopleChoice =
  | { kind: 'replace'; label: string; personId: string }
  | { kind: 'add'; label: string }
  | { kind: 'remove'; label: string; personId: string }

export function meetingPeopleChoices(people: readonly PersonSummary[]): PeopleChoice[] {
  const [first] = people
  const choices: PeopleChoice[] = people.map(({ id, displayName }) => ({
    kind: 'remove',
    label: `Remove ${displayName}`,
    personId: id,
  }))
  if (people.length < MEETING_PEOPLE_MAX) {
    choices.unshift({ kind: 'add', label: first ? 'Add another person' : 'Add someone' })
  }
  if (first && people.length === 1) {
    choices.unshift({ kind: 'replace', label: 'Change to someone else', personId: first.id })
  }
  return choices
}

/** The list with somebody new in it; null when nothing changes. `replaced` gives their place away. */
export function withPerson(
  personIds: readonly string[],
  newId: string,
  replaced: string | null,
): string[] | null {
  if (personIds.includes(newId)) {
    const rest = personIds.filter((id) => id !== replaced || id === newId)
    return rest.length < personIds.length ? rest : null
  }
  if (replaced !== null && personIds.includes(replaced)) {
    return personIds.map((id) => (id === replaced ? newId : id))
  }
  return [...personIds, newId]
}
