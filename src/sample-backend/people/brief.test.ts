/*
 * Checks the brief on a person and the drafted notes against a full sample world, so that facts,
 * promises and meetings reach them through the same state as elsewhere. Each test creates its own
 * world, because the number of notes drafted is remembered and would change the wording in a later
 * test. Refusals are caught with refusalOf and compared by their problem code.
 */
import { addFactsSample } from '../state/factsSample'
import { SAMPLE_CAST } from '../state/sampleCast'
import { shortRecap } from '../state/sampleRecords'
import { refusalOf } from '../testing/refusalOf'
import { createSampleWorld } from '../testing/sampleWorld'
import type { MockKeepWarmScenario } from './keepWarm'

const { mentor, outletOwner, sharedBackContact } = SAMPLE_CAST

/**
 * The intent stays empty and the promises get no due date, so the summary and the promises are
 * what a test can see in the brief.
 */
const talk = (tldr: string, promises: string[] = []) =>
  shortRecap({
    tldr,
    theirIntent: { text: '', tags: [] },
    myPromises: promises.map((text) => ({ text, dueDate: null })),
  })

describe('the brief', () => {
  test('recalls the last meeting, a few open promises and what is known for sure', () => {
    const { brief, facts, habits, addMeeting, state } = createSampleWorld()
    addFactsSample(facts)
    const person = state.people.get(mentor.id)!
    // Five promises with one done leave four open, one more than the brief lists. That way the
    // test covers both the filter on open promises and the limit of three.
    const promises = ['One', 'Two', 'Three', 'Four', 'Five']
    addMeeting('mtg_new', person, talk(' We met again. ', promises))
    const first = habits.listPromises({ meetingId: 'mtg_new' }).items[0]!
    habits.updatePromise(first.id, 'done')

    const { access, brief: written } = brief.forPerson(mentor.id)
    expect(access).toEqual({ available: true, consentCovers: true, memoryEnabled: true })
    // toMatchObject ignores extra fields of objects but compares the length of arrays: there must
    // be exactly one promise of hers, and the empty lists must really be empty. The summary was
    // seeded with spaces around it, which the brief trims.
    expect(written).toMatchObject({
      lastMeeting: { meetingId: 'mtg_new', summary: 'We met again.' },
      theirPromises: [{ due: null }],
      needs: [],
      // What she offers was never confirmed.
      offers: [],
      comingUp: [{ text: 'Her book on first hires', date: null }],
    })
    expect(written!.myPromises).toHaveLength(3)
    expect(written!.myPromises.map(({ id }) => id)).not.toContain(first.id)
  })

  test('is left out where there is nothing to say', () => {
    const { brief, addPerson, addMeeting } = createSampleWorld()
    // A known person without content gives a null brief, not a refusal.
    expect(brief.forPerson(sharedBackContact.id).brief).toBeNull()
    // The meeting exists, but its blank summary trims down to nothing, and a meeting without a
    // summary is not enough for a brief.
    addMeeting('mtg_new', addPerson('per_new'), talk(' '))
    expect(brief.forToday('per_new')).toBeNull()
    expect(brief.forToday(null)).toBeNull()
    // An unknown person is simply null for today's view, while forPerson refuses with 'not_found'.
    expect(brief.forToday('per_gone')).toBeNull()
    expect(refusalOf(() => brief.forPerson('per_gone')).problem).toBe('not_found')
  })
})

describe('a note to stay in touch', () => {
  test('reads differently each time', () => {
    const { brief, facts } = createSampleWorld()
    addFactsSample(facts)
    // The three calls must share one world: the count of earlier drafts goes 0, 1, 2 and picks the
    // wording.
    const notes = [1, 2, 3].map(() => brief.keepWarm(mentor.id))
    const book = 'I hope your book on first hires is coming together well.'
    const hiring =
      'I still think about what you said on how small teams hire their first ten people.'
    const talked = 'I enjoyed our last conversation and wanted to say so.'
    const bye = 'No need to reply. Wishing you a good week.'
    // There are two openings but three middle sentences, taken two at a time. The third note
    // therefore opens like the first and still reads differently.
    expect(notes.map(({ email }) => email!.subject)).toEqual([
      'Thinking of you',
      'A quick hello',
      'Thinking of you',
    ])
    expect(notes.map(({ whatsapp }) => whatsapp!.text)).toEqual([
      `Hi Grace, you came to mind this week. ${book} ${hiring} ${bye}`,
      `Hi Grace, it has been a while and I was thinking of you. ${hiring} ${talked} ${bye}`,
      `Hi Grace, you came to mind this week. ${talked} ${book} ${bye}`,
    ])
    expect(notes[0]!.email).toMatchObject({
      to: mentor.email,
      body: `Hi Grace, you came to mind this week.\n\n${book} ${hiring}\n\n${bye}`,
    })
  })

  test('needs a conversation or a confirmed fact, but no address', () => {
    const { brief, facts } = createSampleWorld()
    // The user only told Orvo about meeting her.
    expect(brief.keepWarm(outletOwner.id).status).toBe('nothing_to_write_from')
    // One confirmed fact is enough to write from, even though the meeting itself does not count as
    // a conversation.
    facts.seed(outletOwner.meetingId, [
      {
        segment: 0,
        subject: 'person',
        predicate: 'cares_about',
        object: { topic: 'GST refunds' },
        status: 'confirmed',
      },
    ])
    const note = brief.keepWarm(outletOwner.id)
    // A missing address leaves the recipient null and does not hold back the draft.
    expect(note).toMatchObject({ status: 'ready', email: { to: null } })
    expect(note.whatsapp!.text).toContain('what you said on GST refunds. I enjoyed')
  })

  // 2_700_000 milliseconds are 45 minutes. The second row is the same refusal without a waiting
  // time.
  test.each<[MockKeepWarmScenario, object]>([
    ['rate_limited', { problem: 'rate_limited', retryAfterMs: 2_700_000 }],
    ['rate_limited_no_time', { problem: 'rate_limited', retryAfterMs: null }],
    ['error', { problem: 'service_unavailable' }],
  ])('is refused under "%s", after a missing permission', (keepWarm, refusal) => {
    const { brief } = createSampleWorld({ keepWarm })
    expect(refusalOf(() => brief.keepWarm(mentor.id))).toMatchObject(refusal)
    // The scenario is still set here, so this shows that permission is checked before it.
    const withoutConsent = createSampleWorld({ keepWarm, aiAllowed: false })
    expect(refusalOf(() => withoutConsent.brief.keepWarm(mentor.id)).problem).toBe(
      'consent_required',
    )
  })

  test('has nothing to write from under "nothing"', () => {
    const { brief } = createSampleWorld({ keepWarm: 'nothing' })
    // Having nothing to write from is an ordinary reply with both drafts null, not a thrown
    // problem.
    expect(brief.keepWarm(mentor.id)).toEqual({
      status: 'nothing_to_write_from',
      email: null,
      whatsapp: null,
    })
  })
})
