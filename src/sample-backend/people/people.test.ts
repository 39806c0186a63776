/*
 * Drives a sample backend through its api the way an app would, and checks how people, meetings,
 * follow-up drafts and reminders act on one another. Each test takes a fresh api from
 * sampleBackend(), then makes its calls in a fixed order, because later expectations read what
 * earlier calls changed. Times are compared with SAMPLE_NOW, so the backend's clock has to stand
 * at that instant for the exact matches to hold.
 */
import { SAMPLE_NOW, sampleBackend } from '../testing/sampleBackend'

test('people are found by name or company, and under the identity they know', async () => {
  const { api } = sampleBackend()
  const names = async (filter: Parameters<typeof api.listPeople>[0]) =>
    (await api.listPeople(filter)).items.map(({ displayName }) => displayName)

  // A query of blanks filters nobody out. The order matters as well: whoever was last in contact
  // comes first.
  expect(await names({ q: '  ' })).toEqual([
    'Lena Okafor',
    'Tomas Berg',
    'Marco Silva',
    'Aisha Karim',
  ])
  expect(await names({ q: 'NORTHLINE' })).toEqual(['Marco Silva'])
  expect(await names({ identityId: 'idn_kestu' })).toEqual(['Lena Okafor', 'Tomas Berg'])
  await api.updatePerson('per_tomas', { archived: true })
  expect(await names({ archived: true })).toEqual(['Tomas Berg'])
})

test('a deleted person leaves every meeting; their words and reminders stay', async () => {
  const { api } = sampleBackend()
  await api.deletePerson('per_aisha')
  const { meeting, transcript } = await api.getMeeting('mtg_aisha')
  expect(meeting.people).toEqual([])
  // The name survives as a plain label, so the transcript can still say who spoke once the person
  // is gone.
  expect(transcript?.speakers.speaker_0).toEqual({ kind: 'unknown', label: 'Aisha Karim' })
  const { items } = await api.listReminders()
  expect(items).toContainEqual(expect.objectContaining({ id: 'rem_aisha', personId: null }))
  await expect(api.listPersonTimeline('per_aisha')).rejects.toMatchObject({ problem: 'not_found' })
})

test('drafts are handed off on each channel, and only forward in time for the person', async () => {
  const { api } = sampleBackend()
  await expect(
    api.markFollowupSent('mtg_drafts_pending', { channel: 'email' }),
  ).rejects.toMatchObject({ message: 'There are no drafts to hand off yet' })

  const { lastContactAt } = await api.getPerson('per_lena')
  // 10:00 at +08:00 is 02:00 UTC, which is the form the sent time has when it is read back below.
  const early = '2026-11-19T10:00:00+08:00'
  await api.markFollowupSent('mtg_lena', { channel: 'email', sentAt: early })
  expect((await api.getPerson('per_lena')).lastContactAt).toBe(lastContactAt)

  const now = new Date(SAMPLE_NOW).toISOString()
  // Sending on a second channel adds its own time and leaves the one for email as it was.
  expect(await api.markFollowupSent('mtg_lena', { channel: 'whatsapp' })).toMatchObject({
    status: 'sent',
    sent: { email: '2026-11-19T02:00:00.000Z', whatsapp: now },
  })
  expect((await api.getPerson('per_lena')).lastContactAt).toBe(now)
})

test('a reminder is checked before it changes, and only a done one is told on the timeline', async () => {
  const { api } = sampleBackend()
  const update = (patch: Parameters<typeof api.updateReminder>[1]) =>
    api.updateReminder('rem_aisha', patch)
  // The text is valid and the date is not. The next update still finds the old text, which proves
  // that nothing was half saved.
  await expect(update({ text: 'New', dueAt: 'tomorrow' })).rejects.toMatchObject({
    problem: 'validation_failed',
  })
  const now = new Date(SAMPLE_NOW).toISOString()
  expect(await update({ status: 'dismissed' })).toMatchObject({
    text: 'Check in with Aisha',
    completedAt: now,
  })
  // Going back to scheduled clears the completion time. The dismissal before it left no event, so
  // the count below is exactly one.
  expect((await update({ status: 'scheduled' })).completedAt).toBeNull()
  await update({ status: 'done' })
  const { items } = await api.listPersonTimeline('per_aisha')
  expect(items.filter(({ kind }) => kind === 'reminder_completed')).toHaveLength(1)

  // Of two events at one instant, the later one comes first.
  await api.createReminder({ text: 'Bread', dueAt: now, personId: 'per_aisha' })
  const [latest, before] = (await api.listPersonTimeline('per_aisha')).items
  expect([latest?.details, before?.kind]).toEqual([{ text: 'Bread' }, 'reminder_completed'])
  await expect(api.createReminder({ text: 'x'.repeat(281), dueAt: now })).rejects.toMatchObject({
    message: 'text must be 1 to 280 characters',
  })
})
