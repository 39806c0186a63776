import { useState } from 'react'

import type { Reminder } from '@/foundations/api/meetingRecords'
import type { NewReminder } from '@/foundations/api/operations'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { logFailure } from '@/foundations/reporting/logFailure'
import { type NewReminderOutcome, scheduleNewReminder } from '@/reminders/scheduleNewReminder'

export type RingOutcome = NewReminderOutcome | 'failed'

/** Saves a reminder, then lets it ring on this phone: the second may fail without the first. */
export function useRemindMe(known: Reminder | null) {
  const { state, mutate } = useApiMutation('createReminder', (api, reminder: NewReminder) =>
    api.createReminder(reminder),
  )
  const [created, setCreated] = useState<Reminder | null>(null)
  const [outcome, setOutcome] = useState<RingOutcome | null>(null)
  const oneAtATime = useOneAtATime()
  // From now on the backend tells what becomes of it.
  if (created && known?.id === created.id) setCreated(null)

  async function createAndRing(wanted: NewReminder) {
    const reminder = await mutate(wanted)
    if (!reminder) return
    setCreated(reminder)
    try {
      setOutcome(await scheduleNewReminder(reminder))
    } catch (error) {
      logFailure(
        '[recap] reminder saved but its notification could not be scheduled',
        error,
        'reminders.schedule',
      )
      setOutcome('failed')
    }
  }

  return {
    reminder: created ?? known,
    outcome,
    creating: state.status === 'running',
    error: state.status === 'error' ? state.error : null,
    remind: (wanted: NewReminder) => oneAtATime(() => createAndRing(wanted)),
  }
}
