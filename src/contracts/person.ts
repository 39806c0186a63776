/*
 * Holds the rules for the people a user keeps in touch with: creating, updating and archiving
 * them, and planning the next contact. Functions take a person and return a new one, mostly with
 * the changed fields and the events to announce; nothing is stored here. Person.update runs the
 * smaller steps in a fixed order and hands each the result of the one before. Changes of rhythm
 * and priority are compared in changeOf, and due dates come from withDueDate, except for a snooze.
 * A step that changes nothing hands back the same object.
 */
import { nextId, type DomainContext, type PersonId, type UserId } from './identifiers'
import { LIMITS } from './limits'
import {
  DETAIL_FIELDS,
  parseDetails,
  type PersonDetails,
  type RawPersonDetails,
} from './personDetails'
import { DomainError, err, failField, mapResult, ok, type Result } from './results'
import {
  DEFAULT_RHYTHM_DAYS,
  RHYTHM_SNOOZE_DAYS,
  rhythmDueAtFor,
  type RhythmState,
  startOfLocalDayAfter,
} from './rhythm'
import { maxDate, type ZoneName } from './time/localTimes'
import type { ReachOutChannel } from './values/enums'
import { createEvent, type DomainEvent } from './values/events'

export const PERSON_SOURCES = ['manual', 'share_back'] as const
export type PersonSource = (typeof PERSON_SOURCES)[number]

/** What a change to a person can be said to have changed. */
export const PERSON_FIELDS = [
  ...DETAIL_FIELDS,
  'archived',
  'lastContactAt',
  'rhythmDays',
  'rhythmDueAt',
  'priority',
] as const
export type PersonField = (typeof PERSON_FIELDS)[number]

export type DomainPerson = PersonDetails &
  RhythmState & {
    readonly id: PersonId
    readonly userId: UserId
    readonly source: PersonSource
    readonly priority: boolean
    readonly createdAt: Date
    readonly updatedAt: Date
  }

/** What a contact sent back after seeing the user's card. */
export type ShareBack = Pick<
  RawPersonDetails,
  'displayName' | 'company' | 'role' | 'email' | 'phone'
>

/**
 * A field that is left out or undefined stays as it is, and null clears it. The type allows null
 * for displayName as well, so Person.update has to refuse that itself.
 */
export type PersonPatch = {
  readonly [Field in keyof PersonDetails]?: string | null
} & {
  readonly rhythmDays?: number | null
  readonly priority?: boolean
  readonly archived?: boolean
}

export type PersonChange = {
  readonly person: DomainPerson
  readonly changedFields: readonly PersonField[]
  readonly events: readonly DomainEvent[]
}

type Created = { readonly person: DomainPerson; readonly events: readonly DomainEvent[] }
/**
 * Enough for the steps that create no event; createEvent is given the whole context.
 */
type Now = Pick<DomainContext, 'now'>

/**
 * Methods call each other through Person and not through this, so each can be passed around on its
 * own.
 */
export const Person = {
  create: (userId: UserId, input: RawPersonDetails, context: DomainContext): Result<Created> =>
    mapResult(parseDetails(input), (details) =>
      createdPerson(userId, details, { source: 'manual', lastContactAt: null }, context),
    ),

  // Fields are picked by name, so notes or a linkedinUrl on a wider object are not taken over.
  // Sending details back counts as contact, hence lastContactAt is now, but without a rhythm there
  // is no due date yet.
  fromShareBack: (
    userId: UserId,
    { displayName, company, role, email, phone }: ShareBack,
    context: DomainContext,
  ): Result<Created & { readonly mergedAt: Date }> =>
    mapResult(parseDetails({ displayName, company, role, email, phone }), (details) => ({
      ...createdPerson(
        userId,
        details,
        { source: 'share_back', lastContactAt: context.now },
        context,
      ),
      mergedAt: context.now,
    })),

  /** Changes several things at once, or nothing when one of them is refused. */
  update(
    person: DomainPerson,
    patch: PersonPatch,
    context: DomainContext,
    options: { readonly zone: ZoneName; readonly suggestedRhythmDays?: number },
  ): Result<PersonChange> {
    // Holds for an empty patch too, since every is true on an empty list.
    if (Object.values(patch).every((value) => value === undefined))
      return failField('', 'patch must change at least one field')
    if (patch.displayName === null) return failField('displayName', 'must not be null')

    // The whole merged set is parsed and not just the patched fields, so a stored detail that does
    // not pass the checks refuses the update as well.
    const details = parseDetails(withPatchedDetails(person, patch))
    if (!details.ok) return details
    // Compared after parsing: ' Acme ' against a stored 'Acme' is no change and causes no event.
    const changedDetails = DETAIL_FIELDS.filter((field) => details.value[field] !== person[field])
    let current = person
    const events: DomainEvent[] = []
    if (changedDetails.length > 0) {
      current = { ...person, ...details.value, updatedAt: context.now }
      events.push(personUpdated(person, changedDetails, context))
    }

    // A set, because both steps below can report the same field. For someone with a 60-day rhythm,
    // a patch of rhythmDays null and priority true clears the rhythm and then sets the suggested
    // one, and both steps name rhythmDays.
    const changedHabits = new Set<PersonField>()
    // Goes before priority so that a rhythm in the patch wins over the suggested one: rhythmDays
    // 30 with priority true ends at 30.
    if (patch.rhythmDays !== undefined) {
      const rhythm =
        patch.rhythmDays === null
          ? ok(Person.clearRhythm(current, context))
          : Person.setRhythm(current, patch.rhythmDays, context, options.zone)
      // Returning here also drops changed details, as they live only in current and events so far.
      if (!rhythm.ok) return rhythm
      current = rhythm.value.person
      rhythm.value.changedFields.forEach((field) => changedHabits.add(field))
    }
    if (patch.priority !== undefined) {
      const { suggestedRhythmDays = DEFAULT_RHYTHM_DAYS, zone } = options
      const priority = Person.setPriority(
        current,
        patch.priority,
        suggestedRhythmDays,
        context,
        zone,
      )
      if (!priority.ok) return priority
      current = priority.value.person
      priority.value.changedFields.forEach((field) => changedHabits.add(field))
    }
    if (changedHabits.size > 0) events.push(personUpdated(person, [...changedHabits], context))

    const changedFields = [...changedDetails, ...changedHabits]
    if (patch.archived === undefined) return ok({ person: current, changedFields, events })
    // Goes last, because archiving has to clear a due date that the steps above may have set.
    const archiving = patch.archived
      ? Person.archive(current, context)
      : Person.unarchive(current, context, options.zone)
    return ok({
      person: archiving.person,
      changedFields: [...changedFields, ...archiving.changedFields],
      events: [...events, ...archiving.events],
    })
  },

  archive(person: DomainPerson, context: DomainContext): PersonChange {
    if (person.archivedAt) return unchanged(person)
    const { now } = context
    // rhythmDays and lastContactAt stay, so that unarchive can work out a due date again. The old
    // date itself is lost, and a snooze with it.
    return {
      person: { ...person, archivedAt: now, rhythmDueAt: null, updatedAt: now },
      changedFields: ['archived'],
      events: [
        createEvent('people.person_archived', person.userId, { personId: person.id }, context),
      ],
    }
  },

  unarchive(person: DomainPerson, context: DomainContext, zone: ZoneName): PersonChange {
    if (!person.archivedAt) return unchanged(person)
    // Announced as an ordinary update. Only archived is named as changed, even when a due date
    // comes back with it.
    return {
      person: withDueDate(
        { ...person, archivedAt: null, updatedAt: context.now },
        context.now,
        zone,
      ),
      changedFields: ['archived'],
      events: [personUpdated(person, ['archived'], context)],
    }
  },

  /** Tells that a person is gone. Removing the record is up to whoever keeps it. */
  delete: (
    person: DomainPerson,
    context: DomainContext,
  ): { readonly events: readonly DomainEvent[] } => ({
    events: [createEvent('people.person_deleted', person.userId, { personId: person.id }, context)],
  }),

  touchLastContact(person: DomainPerson, at: Date, updatedAt: Date, zone: ZoneName): DomainPerson {
    const lastContactAt = person.lastContactAt ? maxDate(person.lastContactAt, at) : at
    // Compares references and not times, so it relies on maxDate handing back the stored date
    // itself when that is the later one. An older contact thus leaves the person and any snooze
    // alone, while a newer one computes the due date afresh.
    if (lastContactAt === person.lastContactAt) return person
    return withDueDate({ ...person, lastContactAt, updatedAt }, updatedAt, zone)
  },

  setRhythm(
    person: DomainPerson,
    rhythmDays: number,
    context: Now,
    zone: ZoneName,
  ): Result<PersonChange> {
    const { rhythmDaysMin, rhythmDaysMax } = LIMITS
    // isInteger refuses NaN and Infinity as well as fractions.
    if (!Number.isInteger(rhythmDays) || rhythmDays < rhythmDaysMin || rhythmDays > rhythmDaysMax)
      return failField(
        'rhythmDays',
        `must be a whole number of days from ${rhythmDaysMin} to ${rhythmDaysMax}`,
      )
    // Choosing the same rhythm again must not undo a snooze.
    if (rhythmDays === person.rhythmDays) return ok(unchanged(person))
    return ok(changeOf(person, withDueDate({ ...person, rhythmDays }, context.now, zone), context))
  },

  // Both fields go together, so no due date is left behind without a rhythm.
  clearRhythm: (person: DomainPerson, context: Now): PersonChange =>
    changeOf(person, { ...person, rhythmDays: null, rhythmDueAt: null }, context),

  /** Puts contact off, counted from today. */
  snoozeRhythm(
    person: DomainPerson,
    days: number,
    context: Now,
    zone: ZoneName,
  ): Result<PersonChange> {
    if (!RHYTHM_SNOOZE_DAYS.some((allowed) => allowed === days))
      return failField('days', `must be ${RHYTHM_SNOOZE_DAYS.join(' or ')}`)
    if (person.rhythmDays === null)
      return err(DomainError.invalidState('The person has no keep-in-touch rhythm to snooze.'))
    if (person.archivedAt)
      return err(DomainError.invalidState('An archived person cannot be snoozed.'))
    // Only the due date moves; rhythmDays stays, so a newer contact returns to the usual rhythm. A
    // snooze can also bring a date nearer: on 10 March, 14 days turn a due date of 31 March into
    // 24 March.
    const rhythmDueAt = startOfLocalDayAfter(context.now, days, zone)
    return ok(changeOf(person, { ...person, rhythmDueAt }, context))
  },

  /** Someone who matters gets a rhythm too, unless there is one already. */
  setPriority(
    person: DomainPerson,
    priority: boolean,
    suggestedRhythmDays: number,
    context: Now,
    zone: ZoneName,
  ): Result<PersonChange> {
    // Taking priority away leaves the rhythm in place.
    if (!priority || person.rhythmDays !== null)
      return ok(changeOf(person, { ...person, priority }, context))
    // Suggested days out of range refuse the priority too. The comparison is with the person from
    // before both steps, so rhythm and priority come out as one change.
    return mapResult(Person.setRhythm(person, suggestedRhythmDays, context, zone), (rhythm) =>
      changeOf(person, { ...rhythm.person, priority }, context),
    )
  },

  // The event is created even when a later contact is already stored and the person stays the
  // same.
  logReachOut: (
    person: DomainPerson,
    channel: ReachOutChannel,
    context: DomainContext,
    zone: ZoneName,
  ): Created => ({
    person: Person.touchLastContact(person, context.now, context.now, zone),
    events: [
      createEvent(
        'people.person_reached_out',
        person.userId,
        { personId: person.id, channel, at: context.now },
        context,
      ),
    ],
  }),

  toRef: ({ id, displayName, company }: DomainPerson) => ({ id, displayName, company }),
}

/** What a change of rhythm or priority really changed. */
export function changeOf(before: DomainPerson, after: DomainPerson, { now }: Now): PersonChange {
  const changedFields: PersonField[] = []
  if (before.rhythmDays !== after.rhythmDays) changedFields.push('rhythmDays')
  // Two Date objects are never equal by ===, so their times are compared. Null on both sides gives
  // undefined twice, which is no change.
  if (before.rhythmDueAt?.getTime() !== after.rhythmDueAt?.getTime())
    changedFields.push('rhythmDueAt')
  if (before.priority !== after.priority) changedFields.push('priority')
  // updatedAt moves only on a real change. The events stay empty because Person.update makes a
  // single event from all changed habits; a direct caller gets none.
  return changedFields.length === 0
    ? unchanged(before)
    : { person: { ...after, updatedAt: now }, changedFields, events: [] }
}

const unchanged = (person: DomainPerson): PersonChange => ({
  person,
  changedFields: [],
  events: [],
})

const withDueDate = (person: DomainPerson, now: Date, zone: ZoneName): DomainPerson => ({
  ...person,
  rhythmDueAt: rhythmDueAtFor(person, now, zone),
})

const withPatchedDetails = (person: DomainPerson, patch: PersonPatch): RawPersonDetails => {
  // Keeps null, which clears a field, and drops undefined, which would otherwise overwrite the
  // stored value in the spread below.
  const given = DETAIL_FIELDS.filter((field) => patch[field] !== undefined)
  return { ...person, ...Object.fromEntries(given.map((field) => [field, patch[field]])) }
}

function createdPerson(
  userId: UserId,
  details: PersonDetails,
  { source, lastContactAt }: Pick<DomainPerson, 'source' | 'lastContactAt'>,
  context: DomainContext,
): Created {
  const person: DomainPerson = {
    id: nextId(context.ids, 'PersonId'),
    userId,
    ...details,
    source,
    lastContactAt,
    rhythmDays: null,
    rhythmDueAt: null,
    priority: false,
    archivedAt: null,
    createdAt: context.now,
    updatedAt: context.now,
  }
  const payload = { personId: person.id, source }
  return { person, events: [createEvent('people.person_created', userId, payload, context)] }
}

/**
 * Serves details, habits and unarchiving alike; changedFields tells them apart.
 */
export const personUpdated = (
  { id, userId }: DomainPerson,
  changedFields: readonly PersonField[],
  context: DomainContext,
) => createEvent('people.person_updated', userId, { personId: id, changedFields }, context)
