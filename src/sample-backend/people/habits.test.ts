/*
 * Exercises promises, changes to a person and the Today lists through the habits object of a
 * sample world. Tests about exact lists start with seed: false and add their own people and
 * meetings, while the others lean on the seeded cast. State is often edited directly between
 * calls, which shows that habits works from the current records and not from a snapshot. Refusals
 * go through refusalOf, which gives the thrown problem and message to compare.
 */
import type { Followup, OwnedRecapPromise, RecapPromise } from '@/foundations/api/meetingRecords'
import type { PersonChanges } from '@/foundations/api/operations'

import { SAMPLE_CAST } from '../state/sampleCast'
import { shortRecap } from '../state/sampleRecords'
import { refusalOf } from '../testing/refusalOf'
import { createSampleWorld, DAY_MS, NOON } from '../testing/sampleWorld'

const { meetupProspect, fleetContact, mentor, founder, freightBuyer } = SAMPLE_CAST
/**
 * The calendar day of NOON in the account's zone. Local midnight falls at 16:00 UTC in the
 * expected values below, so this day runs from 2026-11-17T16:00Z to 2026-11-18T16:00Z.
 */
const TODAY = '2026-11-18'

/**
 * No due date is given, so order and matching in these tests rest on text and status alone.
 */
const promised = (...texts: string[]): RecapPromise[] =>
  texts.map((text) => ({ text, dueDate: null }))

const recapWith = (myPromises: RecapPromise[], theirPromises: OwnedRecapPromise[] = []) =>
  shortRecap({ tldr: 'We talked.', theirIntent: { text: '', tags: [] }, myPromises, theirPromises })

describe('promises', () => {
  test('a rewritten recap keeps what the user closed, and replaces what was still open', () => {
    const { habits, state, addPerson, addMeeting } = createSampleWorld({ seed: false })
    const entry = addMeeting(
      'mtg',
      addPerson('per'),
      recapWith(promised('Send pricing deck by Friday', 'Book the small meeting room')),
    )
    const [deck, room] = habits.listPromises({ meetingId: 'mtg' }).items
    habits.updatePromise(deck!.id, 'done')

    // The recap is swapped on the entry without telling habits, so the next listing has to notice
    // the new version by itself. Both promises are reworded to test matching by likeness.
    entry.recap = {
      ...entry.recap,
      version: 2,
      content: recapWith(
        promised('Send the pricing deck on Friday', 'Book a small room for the meeting'),
      ),
    }
    const after = habits.listPromises({ personId: 'per' }).items
    // The closed promise keeps its id and status but takes the new wording. The open one comes
    // back as a new record, and open promises are listed before closed ones.
    expect(after).toMatchObject([
      { text: 'Book a small room for the meeting', status: 'open' },
      { id: deck!.id, text: 'Send the pricing deck on Friday', status: 'done' },
    ])
    expect(after[0]!.id).not.toBe(room!.id)

    // Without the person, the list by person is empty, yet the meeting still lists its promises
    // with a null personId. They go once the meeting itself is deleted.
    state.people.delete('per')
    expect(habits.listPromises({ personId: 'per' }).items).toEqual([])
    expect(habits.listPromises({ meetingId: 'mtg' }).items[0]!.personId).toBeNull()
    state.meetings.delete('mtg')
    expect(habits.listPromises({ meetingId: 'mtg' }).items).toEqual([])
  })

  test('belong to the person who made them, and never come from a team meeting', () => {
    const { habits, addPerson, addMeeting } = createSampleWorld({ seed: false })
    const [ann, ben] = [
      addPerson('ann', { displayName: 'Ann Koh' }),
      addPerson('ben', { displayName: 'Ben Koh' }),
    ]
    // Two owners, one whose name fits an attendee's first name and one that fits nobody. The due
    // date has the right shape but is no real day, so it must come out as null.
    const theirs = ['Ben', 'Speaker 2'].map((owner) => ({
      owner,
      text: owner,
      dueDate: '2026-02-30',
    }))
    // The blank promise must vanish: the expected array below has two entries, and toMatchObject
    // also compares array lengths.
    addMeeting('mtg', ann, recapWith(promised(' '), theirs), { people: [ann, ben] })
    addMeeting('team', ann, recapWith(promised('Ship it')), { kind: 'internal' })

    expect(habits.listPromises({ meetingId: 'team' }).items).toEqual([])
    expect(habits.listPromises({ meetingId: 'mtg' }).items).toMatchObject([
      { text: 'Ben', personId: 'ben', dueDate: null },
      { text: 'Speaker 2', personId: null },
    ])
  })

  test('are listed page by page, the most pressing first', () => {
    const { habits, addPerson, addMeeting } = createSampleWorld({ seed: false })
    // Cycling through three values gives 15 promises for each date and 15 without one,
    // deliberately not in order of urgency.
    const dates = [null, '2026-12-02', '2026-12-01']
    const mine = Array.from({ length: 45 }, (_, index) => ({
      text: `Promise ${index}`,
      dueDate: dates[index % 3]!,
    }))
    addMeeting('mtg', addPerson('per'), recapWith(mine))

    const first = habits.listPromises({ meetingId: 'mtg' })
    // With no limit given a page holds 20 rows: all 15 of the earlier date, then the first 5 of
    // the later one. Undated promises come last.
    expect(first.items.map(({ dueDate }) => dueDate)).toEqual([
      ...Array(15).fill('2026-12-01'),
      ...Array(5).fill('2026-12-02'),
    ])
    // The number in the cursor is the count of rows already passed, so pr.40 leaves 5 of the 45
    // and no further cursor.
    expect(first.nextCursor).toBe('pr.20')
    const last = habits.listPromises({ meetingId: 'mtg', cursor: 'pr.40' })
    expect(last.items).toHaveLength(5)
    expect(last.nextCursor).toBeNull()
  })

  test('close and reopen, but never change directly how they were closed', () => {
    const { habits, clock } = createSampleWorld()
    const { id, updatedAt } = habits.listPromises({ meetingId: meetupProspect.meetingId }).items[0]!
    // Moves the clock so that a needless write would show up as a new updatedAt. Opening an open
    // promise must change nothing.
    clock.now += 1000
    expect(habits.updatePromise(id, 'open')).toMatchObject({ updatedAt, closedAt: null })
    const closedAt = new Date(clock.now).toISOString()
    expect(habits.updatePromise(id, 'done')).toMatchObject({ status: 'done', closedAt })
    // Going from done to dropped needs a reopening in between, which also clears closedAt, as the
    // next two steps show.
    expect(refusalOf(() => habits.updatePromise(id, 'dropped'))).toMatchObject({
      problem: 'invalid_state',
    })
    expect(habits.updatePromise(id, 'open').closedAt).toBeNull()
    expect(habits.updatePromise(id, 'dropped').status).toBe('dropped')
  })

  // The last row passes a bare number, which is refused because cursors of this list carry the pr.
  // prefix.
  test.each([
    ['neither a meeting nor a person', {}, 'Give exactly one of meetingId and personId'],
    ['both', { meetingId: 'a', personId: 'b' }, 'Give exactly one of meetingId and personId'],
    ['half a row', { meetingId: 'a', limit: 2.5 }, 'limit must be 1 to 100'],
    ['too many rows', { meetingId: 'a', limit: 101 }, 'limit must be 1 to 100'],
    ['a cursor of another list', { meetingId: 'a', cursor: '20' }, 'Unknown cursor'],
  ])('a list of %s is refused', (_what, query, message) => {
    const { habits } = createSampleWorld()
    expect(refusalOf(() => habits.listPromises(query))).toMatchObject({
      problem: 'validation_failed',
      message,
    })
  })
})

describe('a person', () => {
  // The last two rows pair a valid rhythm with an invalid text. If fields were written before the
  // whole patch was checked, the rhythm of 30 days would stick and the comparison with the earlier
  // state would fail.
  test.each<[string, PersonChanges, string]>([
    ['without a change', {}, 'At least one field is required'],
    ['with a rhythm of six days', { rhythmDays: 6 }, 'rhythmDays must be 7 to 730'],
    ['with an empty role', { rhythmDays: 30, role: ' ' }, 'Invalid role'],
    ['with a long name', { rhythmDays: 30, displayName: 'x'.repeat(121) }, 'Invalid displayName'],
  ])('%s stays as they were', (_how, patch, message) => {
    const { habits, state } = createSampleWorld()
    // A copy is needed because updatePerson changes the stored object in place; comparing the
    // object with itself would prove nothing.
    const before = { ...state.people.get(founder.id) }
    expect(refusalOf(() => habits.updatePerson(founder.id, patch))).toMatchObject({
      problem: 'validation_failed',
      message,
    })
    expect(state.people.get(founder.id)).toEqual(before)
  })

  test('marked as a priority is also kept in touch with, from the midnight after the last contact', () => {
    const { habits } = createSampleWorld()
    // Three days ago at noon, and 90 days on from there.
    expect(habits.updatePerson(founder.id, { priority: true, company: null })).toMatchObject({
      company: null,
      rhythmDays: 90,
      rhythmDueAt: '2027-02-12T16:00:00.000Z',
    })
    // Archiving clears the due date, and snoozing is refused meanwhile. Unarchiving works the date
    // out again from the unchanged last contact, so the same one returns.
    expect(habits.updatePerson(founder.id, { archived: true }).rhythmDueAt).toBeNull()
    expect(refusalOf(() => habits.snoozeRhythm(founder.id, 14))).toMatchObject({
      problem: 'invalid_state',
    })
    expect(habits.updatePerson(founder.id, { archived: false }).rhythmDueAt).toBe(
      '2027-02-12T16:00:00.000Z',
    )
  })

  test('gone quiet can be snoozed from today, and is back in touch once the user reached out', () => {
    const { habits, state } = createSampleWorld()
    const lastContactAt = state.people.get(mentor.id)!.lastContactAt
    // The snooze counts from today and not from the last contact, which stays put: 18 November
    // plus 14 days is 2 December, whose local midnight is 16:00 UTC on the 1st.
    expect(habits.snoozeRhythm(mentor.id, 14)).toMatchObject({
      lastContactAt,
      rhythmDueAt: '2026-12-01T16:00:00.000Z',
    })
    expect(refusalOf(() => habits.snoozeRhythm(mentor.id, 7))).toMatchObject({
      message: 'days must be 14 or 30',
    })

    // Reaching out does move the last contact, so the snoozed date gives way to a full rhythm: 90
    // days from 18 November is 16 February, local time.
    expect(habits.logReachOut(mentor.id, 'phone')).toMatchObject({
      lastContactAt: new Date(NOON).toISOString(),
      rhythmDueAt: '2027-02-15T16:00:00.000Z',
    })
    expect(state.events.at(-1)).toMatchObject({
      personId: mentor.id,
      kind: 'reached_out',
      details: { channel: 'phone' },
    })
  })
})

describe('Today', () => {
  test('shows the sample account what is on its mind', () => {
    const { habits } = createSampleWorld()
    const today = habits.today(TODAY)

    // The sample's conversations do not say that they are conversations.
    expect(today.met.map(({ meetingId }) => meetingId)).toEqual([
      meetupProspect.meetingId,
      'mtg_pending',
    ])
    expect(today.nextSteps).toMatchObject([{ person: { id: freightBuyer.id }, brief: null }])
    // Uses arrayContaining, so other seeded meetings may appear here too and the order is left
    // open.
    expect(today.noNextStep.map(({ person }) => person.id)).toEqual(
      expect.arrayContaining([fleetContact.id, founder.id]),
    )
    expect(today.promises[0]).toMatchObject({
      person: { id: meetupProspect.id },
      meeting: { id: meetupProspect.meetingId },
    })
    // The key is a detail of the promise book and must not leak into the payload.
    expect(today.promises[0]).not.toHaveProperty('matchKey')
    expect(today.quiet).toMatchObject([
      {
        person: { id: mentor.id, priority: true },
        lastMeeting: { id: mentor.meetingId },
        openPromises: { mine: 1, theirs: 1 },
      },
    ])
  })

  test('drops a prompt that the user followed or set aside', () => {
    const { habits, state } = createSampleWorld()
    const isMet = () =>
      habits.today(TODAY).met.some(({ meetingId }) => meetingId === meetupProspect.meetingId)
    const followup = state.meetings.get(meetupProspect.meetingId)!.followup as Followup
    // Writing to the stored follow-up stands for a hand-off. Clearing it brings the prompt back,
    // so the list is worked out anew on each call.
    followup.sent.whatsapp = new Date(NOON).toISOString()
    expect(isMet()).toBe(false)
    followup.sent.whatsapp = null
    expect(isMet()).toBe(true)
    habits.skip(meetupProspect.meetingId, 'followup')
    expect(isMet()).toBe(false)

    const isWithoutNextStep = () =>
      habits.today(TODAY).noNextStep.some(({ meetingId }) => meetingId === founder.meetingId)
    expect(isWithoutNextStep()).toBe(true)
    // The two prompts of a meeting are set aside separately, so this one needs its own skip.
    habits.skip(founder.meetingId, 'next_step')
    expect(isWithoutNextStep()).toBe(false)
    // This meeting has no follow-up yet, so there is no prompt to set aside.
    expect(refusalOf(() => habits.skip('mtg_pending', 'next_step'))).toMatchObject({
      message: 'Follow-up not found',
    })
  })

  test('lists reminders of the last thirty days up to tonight, and the latest fifty of them', () => {
    const { habits, state } = createSampleWorld({ seed: false })
    const remind = (id: string, dueAt: string) =>
      state.reminders.set(id, {
        id,
        dueAt,
        personId: null,
        meetingId: null,
        text: id,
        status: 'scheduled',
        source: 'manual',
        completedAt: null,
        createdAt: dueAt,
        updatedAt: dueAt,
      })
    const shown = () => habits.today(TODAY).nextSteps.map(({ id }) => id)
    // One minute separates these two: 16:00 UTC is already local midnight of the 19th, while 15:59
    // still belongs to today.
    remind('tomorrow', '2026-11-18T16:00:00Z')
    remind('tonight', '2026-11-18T15:59:00Z')
    // Written with the offset of another place, this is earlier than tonight.
    remind('this morning', '2026-11-18T17:00:00+13:00')
    // This is 23:59 local time on 18 October, 31 calendar days back and so just outside the
    // window.
    remind('long ago', '2026-10-18T15:59:00Z')
    // 17:00+13:00 is 04:00 UTC. Compared as text it would sort after tonight, so this order holds
    // only if times are compared as instants.
    expect(shown()).toEqual(['this morning', 'tonight'])

    // Adds 56 reminders to the 2 already shown. Of these 58 the 8 oldest are cut, days 25 to 28,
    // so a28 is gone while tonight stays last.
    for (let day = 1; day <= 28; day++) {
      const date = new Date(NOON - day * DAY_MS).toISOString()
      remind(`a${day}`, date)
      remind(`b${day}`, date)
    }
    expect(shown()).toHaveLength(50)
    expect(shown().at(-1)).toBe('tonight')
    expect(shown()).not.toContain('a28')
  })

  test('puts first whom the user holds dear, then whom they owe something', () => {
    const { habits, addPerson, addMeeting } = createSampleWorld({ seed: false })
    const quiet = (id: string, rhythmDueAt: string, priority = false) =>
      addPerson(id, { rhythmDays: 30, rhythmDueAt, priority })
    // Due at the midnight that ends today, so this person must not be listed yet. The one named
    // dear is due at the midnight that began today and is.
    quiet('tomorrow', '2026-11-18T16:00:00.000Z')
    quiet('long quiet', '2026-09-01T16:00:00.000Z')
    const owed = quiet('owed', '2026-11-01T16:00:00.000Z')
    quiet('dear', '2026-11-17T16:00:00.000Z', true)
    const promises = Array.from({ length: 30 }, (_, index) => ({
      text: `Promise ${index}`,
      dueDate: '2026-11-10',
    }))
    addMeeting('mtg', owed, recapWith(promises))

    const rows = habits.today(TODAY).quiet
    // Priority beats everything, and an open promise beats a longer silence: owed is due on 1
    // November but precedes long quiet, due on 1 September.
    expect(rows.map(({ person }) => person.id)).toEqual(['dear', 'owed', 'long quiet'])
    // Of the 30 open promises the count reports 20, so it is capped.
    expect(rows[1]!.openPromises).toEqual({ mine: 20, theirs: 0 })
  })

  test('can be asked for yesterday and tomorrow, since the phone may be in another zone', () => {
    const { habits } = createSampleWorld()
    // Both dates lie one day from 18 November; the 20th is two days off and is refused.
    for (const date of ['2026-11-17', '2026-11-19']) expect(habits.today(date).date).toBe(date)
    expect(refusalOf(() => habits.today('2026-11-20'))).toMatchObject({
      message: 'today is too far from the date in your time zone',
    })
    expect(refusalOf(() => habits.today('2026-02-30'))).toMatchObject({
      message: 'today must be a real YYYY-MM-DD date',
    })
  })
})
