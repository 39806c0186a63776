import type { DomainContext } from './identifiers'
import {
  Person,
  personUpdated,
  type DomainPerson,
  type PersonChange,
  type PersonField,
  type ShareBack,
} from './person'
import { parseDetail, type PersonDetails } from './personDetails'
import { combine, mapResult, type Result } from './results'
import type { ZoneName } from './time/localTimes'

const MERGED_FIELDS = ['company', 'role', 'email', 'phone'] as const

/** The person whom a share-back belongs to. Names never decide: two people can share one. */
export function matchExistingPerson(
  people: readonly DomainPerson[],
  shareBack: Pick<ShareBack, 'email' | 'phone'>,
): DomainPerson | null {
  const oldestWith = (field: 'email' | 'phone') =>
    shareBack[field]
      ? people
          .filter((person) => !person.archivedAt && person[field] === shareBack[field])
          .sort(
            (a, b) => a.createdAt.getTime() - b.createdAt.getTime() || (a.id < b.id ? -1 : 1),
          )[0]
      : undefined
  return oldestWith('email') ?? oldestWith('phone') ?? null
}

/** Fills the blanks of a person with what they sent. What the user wrote stays. */
export function mergeShareBackIntoPerson(
  person: DomainPerson,
  shareBack: ShareBack,
  context: DomainContext,
  zone: ZoneName,
): Result<PersonChange & { readonly mergedAt: Date }> {
  const { now } = context
  const received = combine<Pick<PersonDetails, (typeof MERGED_FIELDS)[number]>>({
    company: parseDetail.company(shareBack.company),
    role: parseDetail.role(shareBack.role),
    email: parseDetail.email(shareBack.email),
    phone: parseDetail.phone(shareBack.phone),
  })
  return mapResult(received, (details) => {
    const filled = MERGED_FIELDS.filter(
      (field) => person[field] === null && details[field] !== null,
    )
    const merged =
      filled.length > 0
        ? {
            ...person,
            ...Object.fromEntries(filled.map((field) => [field, details[field]])),
            updatedAt: now,
          }
        : person
    const touched = Person.touchLastContact(merged, now, now, zone)
    const changedFields: PersonField[] = touched === merged ? filled : [...filled, 'lastContactAt']
    return {
      person: touched,
      changedFields,
      events: changedFields.length > 0 ? [personUpdated(person, changedFields, context)] : [],
      mergedAt: now,
    }
  })
}
