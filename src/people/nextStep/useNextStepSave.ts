import { useState } from 'react'

import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { logFailure } from '@/foundations/reporting/logFailure'
import { scheduleNewReminder } from '@/reminders/scheduleNewReminder'
import { useStillOpen } from '@/ui/sheet/useStillOpen'

import type { SilentReminder } from './ReminderOutcomeNote'
import { type Choice, NOTHING_SAVED, saveSteps } from './saveSteps'

export type NextStepSave = {
  meetingId: string
  person: { id: string }
  zone: string
  onClose: () => void
}

type Save = { choice: Choice; dueDate: string | null }

/** Saves a next step and lets its reminder ring; what one try has saved, the next does not repeat. */
export function useNextStepSave({ meetingId, person, zone, onClose }: NextStepSave) {
  const [saved, setSaved] = useState(NOTHING_SAVED)
  const [saving, setSaving] = useState(false)
  const [hasFailed, setFailed] = useState(false)
  const [outcome, setOutcome] = useState<SilentReminder | null>(null)
  const oneAtATime = useOneAtATime()
  const stillOpen = useStillOpen()
  const write = useApiMutation('saveNextStep', (api, { choice, dueDate }: Save) =>
    saveSteps(api, {
      meetingId,
      personId: person.id,
      choice,
      dueDate,
      zone,
      saved,
      onStep: setSaved,
    }),
  )

  async function saveAndSchedule(save: Save) {
    const isStillOpen = stillOpen()
    const close = () => isStillOpen() && onClose()
    const steps = await write.mutate(save)
    if (!steps) return setFailed(true)
    if (!steps.reminder) return close()
    try {
      const scheduled = await scheduleNewReminder(steps.reminder)
      if (scheduled === 'scheduled') close()
      else setOutcome(scheduled)
    } catch (error) {
      logFailure(
        '[today] reminder saved but its notification could not be scheduled',
        error,
        'reminders.schedule',
      )
      setOutcome('failed')
    }
  }

  return {
    save: (choice: Choice, dueDate: string | null) =>
      oneAtATime(async () => {
        setSaving(true)
        await saveAndSchedule({ choice, dueDate })
        setSaving(false)
      }),
    saving,
    error: write.state.status === 'error' ? write.state.error : null,
    reminder: saved.reminder,
    /** An earlier try has left something over, although the reminder exists. */
    isHalfSaved: hasFailed && saved.reminder !== null,
    outcome,
  }
}
