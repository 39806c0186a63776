import type { Reminder } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { describeError } from '@/foundations/errors/errorTexts'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { nextStepDueAt } from '@/foundations/time/calendarDates'
import { type NextStepChoice, nextStepDate } from '@/foundations/words/nextStepWords'

export type Choice = {
  text: string
  when: NextStepChoice | 'pick' | null
  /** Kept while another date is tried. */
  picked: string | null
  rhythm: number | null
}

/** What earlier tries of one sheet have saved, so that the next one goes on from there. */
export type SavedSteps = {
  reminder: Reminder | null
  /** The rhythm as it was sent: another one chosen since must be sent too. */
  rhythm: number | null
  skipped: boolean
}

export const NOTHING_SAVED: SavedSteps = { reminder: null, rhythm: null, skipped: false }

export function dueDateOf({ when, picked }: Choice, today: string): string | null {
  if (when === null) return null
  return when === 'pick' ? picked : nextStepDate(when, today)
}

type NextStepToSave = {
  meetingId: string
  personId: string
  choice: Choice
  dueDate: string | null
  zone: string
  saved: SavedSteps
  /** Hears of each step as soon as it is saved. */
  onStep: (saved: SavedSteps) => void
}

/** Saves what is not saved yet, one after the other, and throws the first failure. */
export async function saveSteps(
  api: OrvoApi,
  { meetingId, personId, choice, dueDate, zone, saved, onStep }: NextStepToSave,
): Promise<SavedSteps> {
  let steps = saved
  const done = (step: Partial<SavedSteps>) => {
    steps = { ...steps, ...step }
    onStep(steps)
  }

  if (dueDate && !steps.reminder) {
    const reminder = await api.createReminder({
      text: choice.text.trim(),
      dueAt: nextStepDueAt(dueDate, zone),
      personId,
      meetingId,
      source: 'manual',
    })
    done({ reminder })
  }
  if (choice.rhythm !== null && choice.rhythm !== steps.rhythm) {
    await api.updatePerson(personId, { rhythmDays: choice.rhythm })
    done({ rhythm: choice.rhythm })
  }
  if (!dueDate && choice.rhythm !== null && !steps.skipped) {
    await settlePrompt(api, meetingId)
    done({ skipped: true })
  }
  return steps
}

/** A rhythm is an answer too: Today need not ask for a next step after this meeting any more. */
async function settlePrompt(api: OrvoApi, meetingId: string) {
  try {
    await api.skipFollowupPrompt(meetingId, 'next_step')
  } catch (error) {
    if (!isRefusal(error, 'not_found')) throw error
    console.warn(
      `[today] next-step prompt not skipped (no follow-up row yet): ${describeError(error)}`,
    )
  }
}
