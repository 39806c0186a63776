/*
 * Lists, creates and changes the reminders held in the shared state, and tells the person's
 * timeline when one is created or done. Input is checked in full before anything is stored, so a
 * refused call leaves no trace in the reminders. Due times are brought to one UTC form on the way
 * in, which is what lets the list be sorted by comparing texts.
 */
import type { Page } from '@/foundations/api/accountRecords'
import type { Reminder } from '@/foundations/api/meetingRecords'
import type { NewReminder, ReminderChanges, ReminderFilter } from '@/foundations/api/operations'

import { compareTexts, isInstant } from '../frame'
import type { Frame } from '../frame'
import type { Pipeline } from '../meetings/pipeline'

const TEXT_MAX = 280

export function createReminders(frame: Frame, pipeline: Pipeline) {
  const { state, iso, newId, problem } = frame
  const { reminders } = state

  /** The trimmed text, or null when it is empty or too long. */
  function fittingText(text: unknown): string | null {
    // Anything that is not a string counts as empty, so it is refused like a blank text instead of
    // failing on trim().
    const trimmed = typeof text === 'string' ? text.trim() : ''
    return trimmed && trimmed.length <= TEXT_MAX ? trimmed : null
  }

  function checkedInstant(dueAt: string): string {
    if (!isInstant(dueAt)) {
      throw problem('validation_failed', 'dueAt must be an ISO 8601 instant with an offset')
    }
    // "2026-11-19T10:00:00+08:00" becomes "2026-11-19T02:00:00.000Z". With mixed offsets, text
    // order would no longer be time order.
    return new Date(dueAt).toISOString()
  }

  function tellPerson(
    reminder: Reminder,
    kind: 'reminder_created' | 'reminder_completed',
    occurredAt: string,
  ) {
    const { id, personId, meetingId, text } = reminder
    // Timelines belong to people, so a reminder without one has nowhere to be told.
    if (personId === null) return
    // The event holds the wording of this moment; a later edit of the reminder does not rewrite
    // it.
    frame.addEvent({ personId, kind, occurredAt, meetingId, reminderId: id, details: { text } })
  }

  return {
    listReminders({ status, personId }: ReminderFilter = {}): Page<Reminder> {
      const items = [...reminders.values()]
        .filter((reminder) => status === undefined || reminder.status === status)
        .filter((reminder) => personId === undefined || reminder.personId === personId)
        .sort((a, b) => compareTexts(a.dueAt, b.dueAt))
      return { items, nextCursor: null }
    },

    createReminder(input: NewReminder): Reminder {
      const text = fittingText(input.text)
      if (text === null) {
        throw problem('validation_failed', `text must be 1 to ${TEXT_MAX} characters`)
      }
      const dueAt = checkedInstant(input.dueAt)
      // Both references are checked before an id is taken, so a reminder is never stored with an
      // unknown person or meeting.
      if (input.personId !== undefined) frame.requirePerson(input.personId)
      if (input.meetingId !== undefined) pipeline.require(input.meetingId)

      const createdAt = iso()
      const reminder: Reminder = {
        id: newId('rem'),
        personId: input.personId ?? null,
        meetingId: input.meetingId ?? null,
        text,
        dueAt,
        status: 'scheduled',
        source: input.source ?? 'manual',
        completedAt: null,
        createdAt,
        updatedAt: createdAt,
      }
      reminders.set(reminder.id, reminder)
      tellPerson(reminder, 'reminder_created', createdAt)
      return reminder
    },

    updateReminder(reminderId: string, patch: ReminderChanges): Reminder {
      const reminder = reminders.get(reminderId)
      if (!reminder) throw problem('not_found', `Reminder ${reminderId} not found`)
      const { status } = patch
      if (patch.text === undefined && patch.dueAt === undefined && status === undefined) {
        throw problem('validation_failed', 'Send at least one field')
      }
      const text = patch.text === undefined ? reminder.text : fittingText(patch.text)
      // Only a new text can be null here, because a stored one has already passed the same check.
      if (text === null) throw problem('validation_failed', 'text is out of range')
      const dueAt = patch.dueAt === undefined ? reminder.dueAt : checkedInstant(patch.dueAt)

      const updatedAt = iso()
      // The first change to the stored object. Every check that can refuse the patch has to stay
      // above it.
      Object.assign(reminder, { text, dueAt, updatedAt })
      // Sending the current status again keeps the first completion time and adds no second event.
      if (status !== undefined && status !== reminder.status) {
        reminder.status = status
        // Dismissed reminders get a completion time too, although only done ones reach the
        // timeline.
        reminder.completedAt = status === 'scheduled' ? null : updatedAt
        if (status === 'done') tellPerson(reminder, 'reminder_completed', updatedAt)
      }
      return reminder
    },
  }
}
