import { mailtoUrl, whatsappUrl } from './frame'
import { createState } from './state/createState'
import { addHabitsSample } from './state/habitsSample'
import { SAMPLE_NOW, sampleBackend } from './testing/sampleBackend'

test('answers are copies, and so is what was sent', async () => {
  const { api } = sampleBackend()
  const first = await api.getMeeting('mtg_lena')
  first.meeting.people.length = 0
  expect((await api.getMeeting('mtg_lena')).meeting.people).toHaveLength(1)

  const keyPoints = ['One']
  await api.updateRecap('mtg_lena', { baseVersion: 2, content: { keyPoints } })
  keyPoints.push('Two')
  expect((await api.getMeeting('mtg_lena')).recap?.content).toMatchObject({ keyPoints: ['One'] })
})

test('draft addresses carry any text and no stray characters of a number', () => {
  expect(mailtoUrl(null, 'A & B', 'x?\ny')).toBe('mailto:?subject=A%20%26%20B&body=x%3F%0Ay')
  expect(whatsappUrl('+60 12-000', 'Hi & bye')).toBe('https://wa.me/6012000?text=Hi%20%26%20bye')
})

describe('the sample', () => {
  const stampsOf = (now: number, zone: string) => {
    const state = createState(true, now, zone)
    addHabitsSample(state, now, zone)
    return state
  }

  test('early in the day, today’s events are squeezed into the hour so far and keep their order', () => {
    const { people, meetings, events } = stampsOf(
      Date.parse('2026-11-20T08:30:00+08:00'),
      'Asia/Kuala_Lumpur',
    )
    expect(people.get('per_lena')?.createdAt).toBe('2026-11-20T00:00:00.000Z')
    expect(meetings.get('mtg_lena')?.meeting.startedAt).toBe('2026-11-20T00:11:15.000Z')
    expect(meetings.get('mtg_lena')?.recap?.createdAt).toBe('2026-11-20T00:12:30.000Z')
    expect(events.slice(0, 3).map(({ kind }) => kind)).toEqual([
      'person_created',
      'meeting_linked',
      'recap_ready',
    ])
  })

  test.each(['Asia/Kuala_Lumpur', 'America/Los_Angeles', 'Pacific/Kiritimati', 'Asia/Kathmandu'])(
    'has nothing in the future at any hour in %s',
    (zone) => {
      for (let hour = 0; hour < 24; hour++) {
        const now = SAMPLE_NOW + hour * 3_600_000 + 60_000
        const { meetings, events, people } = stampsOf(now, zone)
        const latest = [
          ...[...meetings.values()].flatMap(({ meeting, recap }) => [
            meeting.startedAt ?? '',
            recap?.updatedAt ?? '',
          ]),
          ...events.map(({ occurredAt }) => occurredAt),
          ...[...people.values()].map(({ lastContactAt }) => lastContactAt ?? ''),
        ]
          .sort()
          .at(-1)
        expect(Date.parse(latest ?? '')).toBeLessThanOrEqual(now)
      }
    },
  )

  test('on a Thursday the next Thursday is a week away', () => {
    const thursday = Date.parse('2026-11-19T12:00:00+08:00')
    const recap = createState(true, thursday, 'Asia/Kuala_Lumpur').meetings.get('mtg_lena')?.recap
    expect(recap?.content).toMatchObject({ nextStep: { dueDate: '2026-11-26' } })
  })

  test('fills each section of Today', async () => {
    const { api } = sampleBackend({ habitsSample: true })
    const { met, nextSteps, promises, noNextStep, quiet } = await api.getToday('2026-11-20')
    expect(met.length * promises.length * noNextStep.length).toBeGreaterThan(0)
    expect(
      nextSteps.map(({ text, brief }) => [text, brief?.lastMeeting?.meetingId]),
    ).toContainEqual(['Send Farid the rate card', 'mtg_farid'])
    expect(quiet.map(({ person }) => person.displayName)).toEqual(['Grace Lim'])
    expect(quiet[0]?.openPromises).toEqual({ mine: 1, theirs: 0 })
  })

  test('a bare account has one identity with its card and nobody in it', async () => {
    const { api } = sampleBackend({ seed: false, habitsSample: true, transcriptionRetry: 'ok' })
    expect((await api.listIdentities()).map(({ id }) => id)).toEqual(['idn_personal'])
    expect((await api.getMe()).card).toMatchObject({ handle: 'nadia', isPublished: true })
    expect((await api.listPeople()).items).toEqual([])
    expect((await api.listMeetings()).items).toEqual([])
  })
})
