/*
 * Checks the rules for people: cleaned details, combined updates, the keep-in-touch rhythm and
 * what a contact sent back. One fixed moment and the Berlin zone serve throughout. Clocks there go
 * forward on 30 March 2025, so local midnight is 23:00 UTC before that day and 22:00 UTC after it.
 * The sample people are copies of ana, so the tests rely on functions leaving the person they are
 * given untouched.
 */
import { Person, type DomainPerson } from './person'
import type { Result } from './results'
import { isGoneQuiet, suggestRhythm } from './rhythm'
import { matchExistingPerson, mergeShareBackIntoPerson } from './shareBacks'

const ZONE = 'Europe/Berlin'
const NOW = new Date('2025-03-10T12:00:00Z')
const EARLIER = new Date('2025-03-01T21:00:00Z')
let count = 0
/**
 * Counts up so that each call gives a different id, in the UUID form that nextId insists on.
 */
const context = {
  now: NOW,
  ids: { uuid: () => `00000000-0000-4000-8000-${String(++count).padStart(12, '0')}` },
}

function must<Value>(result: Result<Value>): Value {
  if (!result.ok) throw result.error
  return result.value
}
const refusal = (result: Result<unknown>) => (result.ok ? null : result.error.message)

const ana: DomainPerson = {
  ...must(Person.create('user', { displayName: ' Ana\nLopez ', company: 'Acme' }, context)).person,
  createdAt: EARLIER,
  updatedAt: EARLIER,
}
/**
 * This due time is an hour later than the 22:00 UTC that Person works out for 30 days after
 * EARLIER, so a recomputed date can be told from a kept one.
 */
const withRhythm: DomainPerson = {
  ...ana,
  lastContactAt: EARLIER,
  rhythmDays: 30,
  rhythmDueAt: new Date('2025-03-30T23:00:00Z'),
}
const update = (person: DomainPerson, patch: Parameters<typeof Person.update>[1]) =>
  Person.update(person, patch, context, { zone: ZONE })

test('a new person is cleaned, and every bad detail is named at once', () => {
  expect(ana).toMatchObject({ displayName: 'Ana Lopez', company: 'Acme', email: null })
  const refused = Person.create(
    'user',
    { displayName: ' ', email: 'ana', linkedinUrl: 'http://linkedin.com' },
    context,
  )
  expect(refusal(refused)).toBe('Validation failed: displayName, email, linkedinUrl.')
})

describe('updating a person', () => {
  test('needs something to change', () => {
    expect(refusal(update(ana, {}))).toContain('patch must change at least one field')
    // A key whose value is undefined counts as not given.
    expect(refusal(update(ana, { company: undefined }))).toContain('at least one field')
    expect(refusal(update(ana, { displayName: null }))).toContain('must not be null')
  })

  test('tells nothing when the new text comes to the same', () => {
    expect(must(update(ana, { company: ' Acme ' }))).toEqual({
      person: ana,
      changedFields: [],
      events: [],
    })
  })

  test('tells details, habits and archiving apart', () => {
    const { person, changedFields, events } = must(
      update(ana, { displayName: 'Ana', company: null, priority: true, archived: true }),
    )
    // Priority brings the 90 days, as ana has no rhythm and no suggestion is passed. Archiving
    // comes last and clears the due date again.
    expect(person).toMatchObject({
      displayName: 'Ana',
      company: null,
      priority: true,
      rhythmDays: 90,
      rhythmDueAt: null,
      archivedAt: NOW,
    })
    // rhythmDueAt is listed although it is null before and after: the priority step set it, then
    // archiving cleared it.
    const habits = ['rhythmDays', 'rhythmDueAt', 'priority']
    expect(changedFields).toEqual(['displayName', 'company', ...habits, 'archived'])
    expect(events.map(({ type, payload }) => [type, payload])).toEqual([
      ['people.person_updated', { personId: ana.id, changedFields: ['displayName', 'company'] }],
      ['people.person_updated', { personId: ana.id, changedFields: habits }],
      ['people.person_archived', { personId: ana.id }],
    ])
  })
})

describe('the rhythm', () => {
  test('is due at midnight of the zone, also after clocks changed', () => {
    const { person } = must(Person.setRhythm({ ...ana, lastContactAt: EARLIER }, 30, context, ZONE))
    // EARLIER is the evening of 1 March in Berlin. 30 days on is 31 March, which starts at 22:00
    // UTC the day before.
    expect(person.rhythmDueAt).toEqual(new Date('2025-03-30T22:00:00Z'))
  })

  // One below the range, one above it, and one inside it that is not whole.
  test.each([6, 731, 7.5])('cannot be %d days', (days) => {
    expect(refusal(Person.setRhythm(ana, days, context, ZONE))).toContain(
      'must be a whole number of days from 7 to 730',
    )
  })

  test('keeps a snooze when the same rhythm is chosen again', () => {
    const snoozed = must(Person.snoozeRhythm(withRhythm, 14, context, ZONE)).person
    // Counted from NOW, 10 March, and not from the old due date: 14 days on is 24 March, still
    // winter time.
    expect(snoozed.rhythmDueAt).toEqual(new Date('2025-03-23T23:00:00Z'))
    // toBe asks for the very same object, so nothing was recomputed and updatedAt was not touched.
    expect(must(Person.setRhythm(snoozed, 30, context, ZONE)).person).toBe(snoozed)
    expect(must(Person.snoozeRhythm(snoozed, 14, context, ZONE)).changedFields).toEqual([])
  })

  test('is snoozed only where there is one, for 14 or 30 days', () => {
    const archived = Person.archive(withRhythm, context).person
    const snooze = (person: DomainPerson, days: number) =>
      refusal(Person.snoozeRhythm(person, days, context, ZONE))
    // ana has no rhythm either, so this answer shows that the number of days is checked first.
    expect(snooze(ana, 7)).toContain('must be 14 or 30')
    // A missing rhythm is reported before the archiving.
    expect(snooze({ ...ana, archivedAt: NOW }, 14)).toContain('no keep-in-touch rhythm')
    expect(snooze(archived, 14)).toBe('An archived person cannot be snoozed.')
  })

  test('moves on with each contact and never back', () => {
    const { person, events } = Person.logReachOut(withRhythm, 'phone', context, ZONE)
    // 30 days from 10 March is 9 April, which starts at 22:00 UTC on 8 April.
    expect(person).toMatchObject({
      lastContactAt: NOW,
      rhythmDueAt: new Date('2025-04-08T22:00:00Z'),
    })
    expect(events).toMatchObject([{ payload: { channel: 'phone', at: NOW } }])
    expect(Person.touchLastContact(person, EARLIER, NOW, ZONE)).toBe(person)
  })

  test('rests while a person is archived', () => {
    const archived = Person.archive(withRhythm, context).person
    const later = new Date('2026-01-01')
    expect([archived.rhythmDueAt, isGoneQuiet(archived, later)]).toEqual([null, false])
    const back = Person.unarchive(archived, context, ZONE).person
    const due = new Date('2025-03-30T22:00:00Z')
    // Worked out anew from the last contact and the kept 30 days, and so not the 23:00 UTC that
    // withRhythm held.
    expect(back.rhythmDueAt).toEqual(due)
    // At the due moment itself the person has not gone quiet yet.
    expect([isGoneQuiet(back, due), isGoneQuiet(back, later)]).toEqual([false, true])
  })

  // The average of 10, 200 and 20 is about 77 days, yet 30 is expected, so one long pause does not
  // set the rhythm. 45 days go to the shorter preset, and the days 300, 0, 100 give gaps of 100
  // and 200 only once they are sorted.
  test.each([
    ['one meeting', [0], 90],
    ['one meeting and one without a time', [0, Number.NaN], 90],
    ['gaps of 10, 200 and 20 days', [0, 10, 210, 230], 30],
    ['halfway between two presets', [0, 45], 30],
    ['gaps of 100 and 200 days', [300, 0, 100], 180],
  ])('suggested after %s', (_case, days, expected) => {
    expect(suggestRhythm(days.map((day) => new Date(day * 86_400_000)))).toBe(expected)
  })
})

describe('details that a contact sent back', () => {
  const reached = { ...ana, email: 'ana@acme.com', phone: '+60123456789' }

  test('belong to the oldest person with the same email, else the same phone', () => {
    const older = { ...reached, id: 'older', createdAt: new Date('2024-01-01') }
    const phoneOnly = { ...reached, id: 'phone', email: null, createdAt: new Date('2023-01-01') }
    const archived = {
      ...older,
      id: 'archived',
      createdAt: new Date('2022-01-01'),
      archivedAt: NOW,
    }
    const people = [reached, older, phoneOnly, archived]
    const match = (email: string | null, phone: string | null) =>
      matchExistingPerson(people, { email, phone })?.id
    // phoneOnly was created earlier, but an email match goes before a phone match. The archived
    // person is the oldest and is passed over.
    expect(match('ana@acme.com', '+60123456789')).toBe('older')
    expect(match('other@acme.com', '+60123456789')).toBe('phone')
    // phoneOnly has a null email too, yet two missing emails are no match.
    expect(match(null, null)).toBeUndefined()
  })

  test('fill blanks only, and nothing when one of them is bad', () => {
    const sent = { displayName: 'A.', company: 'Other', role: 'CEO', phone: '+60123456789' }
    const merged = must(mergeShareBackIntoPerson(ana, sent, context, ZONE))
    expect(merged.person).toMatchObject({
      displayName: 'Ana Lopez',
      company: 'Acme',
      role: 'CEO',
      lastContactAt: NOW,
    })
    // Name and company were sent with other values but are already filled, so they stay out of the
    // list.
    expect(merged.changedFields).toEqual(['role', 'phone', 'lastContactAt'])
    expect(mergeShareBackIntoPerson(ana, { ...sent, phone: '123' }, context, ZONE).ok).toBe(false)
  })
})
