import type { Reminder } from '@/foundations/api/meetingRecords'
import { captureMessage } from '@/foundations/reporting/reporting'

const PREFIX = 'orvo-reminder:'

/** iOS keeps 64 notifications of an app: room for these, a week of daily nudges and one notice. */
export const MAX_SCHEDULED_REMINDERS = 56

/** A changed time or text makes another identifier, so the outdated notification goes. */
export const notificationIdFor = ({ id, dueAt, text }: Pick<Reminder, 'id' | 'dueAt' | 'text'>) =>
  `${PREFIX}${id}@${dueAt}#${hashOf(text)}`

export const isReminderNotification = (identifier: string): boolean => identifier.startsWith(PREFIX)

/** FNV-1a over the text's UTF-16 units. */
function hashOf(text: string): string {
  let hash = 0x811c9dc5
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 0x01000193)
  }
  return (hash >>> 0).toString(16).padStart(8, '0')
}

export type ReminderSyncPlan = {
  /** Earliest first. */
  schedule: Reminder[]
  cancel: string[]
  /** Reminders still to come, set or not. */
  due: number
  /** How many of them wait until earlier ones have rung. */
  overflow: number
  unreadable: number
}

/**
 * What brings the device's notifications in step with the account's reminders. `setInThisRun` are those
 * that are known to ring: Android goes on listing the others after it has dropped their alarms.
 */
export function planReminderSync(
  reminders: readonly Reminder[],
  scheduledIds: readonly string[],
  now: Date,
  setInThisRun: ReadonlySet<string>,
): ReminderSyncPlan {
  const open = reminders.filter(({ status }) => status === 'scheduled')
  const unreadable = open.filter(({ dueAt }) => Number.isNaN(Date.parse(dueAt)))
  for (const { id } of unreadable) {
    console.warn(`[reminders] reminder ${id} has a dueAt that is not an instant; it cannot ring`)
    captureMessage('reminders.bad_due_at')
  }

  const toCome = open
    .filter(({ dueAt }) => Date.parse(dueAt) > now.getTime())
    .sort((one, other) => Date.parse(one.dueAt) - Date.parse(other.dueAt))
  const wanted = new Map(
    toCome
      .slice(0, MAX_SCHEDULED_REMINDERS)
      .map((reminder) => [notificationIdFor(reminder), reminder]),
  )
  const existing = new Set(scheduledIds.filter(isReminderNotification))
  // Setting one anew in its last moment would take it away: its time may pass meanwhile.
  const isSet = (id: string, { dueAt }: Reminder) =>
    existing.has(id) && (setInThisRun.has(id) || Date.parse(dueAt) < now.getTime() + 60_000)
  // Android may ring late: a reminder whose time has come can still be on its way.
  const late = open.filter(({ dueAt }) => Date.parse(dueAt) <= now.getTime())
  const kept = new Set([...wanted.keys(), ...late.map(notificationIdFor)])

  return {
    schedule: [...wanted]
      .filter(([id, reminder]) => !isSet(id, reminder))
      .map(([, reminder]) => reminder),
    cancel: [...existing].filter((id) => !kept.has(id)),
    due: toCome.length,
    overflow: Math.max(0, toCome.length - MAX_SCHEDULED_REMINDERS),
    unreadable: unreadable.length,
  }
}
