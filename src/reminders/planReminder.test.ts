/*
 * Checks which day, instant and words planReminder gives a reminder, with zone and clock fixed so
 * that the expected instants can be written out. The helper fills in a complete wish, and a test
 * overrides the parts it is about. After the choice of day come the nine o'clock limit, the
 * fallbacks and cuts of the text, and the label per platform.
 */
import { planReminder, reminderSetLabel, truncateReminderText } from './planReminder'

const NEW_YORK = 'America/New_York'
const plan = (over: Partial<Parameters<typeof planReminder>[0]> = {}) =>
  planReminder({
    nextStep: { text: ' Send the deck ', dueDate: '2026-03-09' },
    personName: ' Lena Fischer ',
    zone: NEW_YORK,
    // 08:00 on Friday 6 March, three days before the clocks there have gone forward.
    now: new Date('2026-03-06T13:00:00Z'),
    ...over,
  })

// New York is at UTC-5 on 6 March and at UTC-4 on 9 March, so nine o'clock is 14:00Z on the one
// day and 13:00Z on the other.
test.each([
  ['on its own day, by the clocks of that day', '2026-03-09', '2026-03-09T13:00:00.000Z', true],
  ['today, while nine is still to come', '2026-03-06', '2026-03-06T14:00:00.000Z', true],
  ['in three days without a day', null, '2026-03-09T13:00:00.000Z', false],
  ['in three days when its day has passed', '2026-03-05', '2026-03-09T13:00:00.000Z', false],
  ['in three days when its day does not exist', '2026-02-30', '2026-03-09T13:00:00.000Z', false],
])('a next step rings %s', (_when, dueDate, dueAt, fromNextStep) => {
  expect(plan({ nextStep: { text: 'Send the deck', dueDate } })).toMatchObject({
    text: 'Send the deck',
    dueAt,
    fromNextStep,
    source: 'next_step',
  })
})

test('after nine a step of today rings tomorrow', () => {
  // 14:00Z is nine exactly, which counts as passed. The day moves on by one, yet it still stems
  // from the next step.
  const nextStep = { text: 'Call', dueDate: '2026-03-06' }
  expect(plan({ nextStep, now: new Date('2026-03-06T14:00:00Z') })).toMatchObject({
    dueDate: '2026-03-07',
    dayLabel: 'tomorrow',
    fromNextStep: true,
  })
})

test('a reminder always says something, and never too much', () => {
  expect(plan({ nextStep: null }).text).toBe('Follow up with Lena Fischer')
  expect(plan({ nextStep: { text: ' ', dueDate: null }, personName: ' ' }).text).toBe('Follow up')
  expect(truncateReminderText('a'.repeat(280))).toHaveLength(280)
  // Both are cut to 279 units before the ellipsis: here two trailing spaces are trimmed, below the
  // first half of an emoji is dropped.
  expect(truncateReminderText(`${'a'.repeat(277)}  ${'b'.repeat(20)}`)).toBe(`${'a'.repeat(277)}…`)
  expect(truncateReminderText(`${'a'.repeat(278)}😀😀`)).toBe(`${'a'.repeat(278)}…`)
})

test('where nothing can ring, the label says who will', () => {
  expect(reminderSetLabel('tomorrow', 'ios')).toBe('Reminder set · tomorrow')
  expect(reminderSetLabel(null, 'web')).toBe('Reminder set. Orvo on your iPhone will remind you.')
})
