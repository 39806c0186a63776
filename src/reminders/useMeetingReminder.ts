import { useEffect, useEffectEvent, useMemo, useState } from 'react'

import { api } from '@/foundations/api/functionReferences'
import type { Reminder } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'

import { REMINDER_PAGE_SIZE } from './reminderSync'

/** How far one search goes before it asks whether to go on. */
export const MAX_REMINDER_PAGES = 10

class ReminderLookupLimitError extends Error {
  override name = 'ReminderLookupLimitError'
  constructor(pages: number) {
    super(`Reminder lookup stopped after ${pages} pages without reaching the end of the list`)
  }
}

export type MeetingReminder = {
  reload: () => Promise<void>
  refresh: () => Promise<void>
  refreshing: boolean
} & (
  | { status: 'loading'; data: null; error: null }
  /** null: the meeting has none. */
  | { status: 'success'; data: Reminder | null; error: null }
  | { status: 'error'; data: Reminder | null; error: Error }
)

/** The scheduled reminder of a meeting, searched among those of its person; without one, none is. */
export function useMeetingReminder(personId: string | null, meetingId: string): MeetingReminder {
  const pages = useOrvoPages<Reminder>(
    api.followup.reminders.list,
    personId ? { personId, status: 'scheduled', limit: REMINDER_PAGE_SIZE } : 'skip',
  )
  const { first, items, pageCount, loadMore } = pages
  const [budget, setBudget] = useState({ personId, pages: MAX_REMINDER_PAGES })
  if (budget.personId !== personId) setBudget({ personId, pages: MAX_REMINDER_PAGES })

  const found =
    items.find((item) => item.meetingId === meetingId && item.status === 'scheduled') ?? null
  const isIncomplete =
    first.status === 'success' && !pages.loading && !pages.error && !found && pages.hasMore
  const goesOn = isIncomplete && pageCount < budget.pages
  const stoppedAfter = isIncomplete && !goesOn ? budget.pages : null

  const goOn = useEffectEvent(() => loadMore())
  // One page for each count.
  useEffect(() => {
    if (goesOn) goOn()
  }, [goesOn, pageCount])

  const limitError = useLimitError(stoppedAfter)

  async function reload() {
    if (first.status !== 'error' && pages.error) loadMore()
    else if (first.status === 'error' || !limitError) await first.reload()
    else setBudget({ personId, pages: pageCount + MAX_REMINDER_PAGES })
  }
  const retry = { reload, refresh: first.refresh, refreshing: first.refreshing }

  if (found && first.status !== 'error') {
    return { status: 'success', data: found, error: null, ...retry }
  }
  const error = first.error ?? pages.error ?? limitError
  if (error) return { status: 'error', data: found, error, ...retry }
  if (first.status === 'loading' || pages.loading || goesOn) {
    return { status: 'loading', data: null, error: null, ...retry }
  }
  return { status: 'success', data: null, error: null, ...retry }
}

function useLimitError(stoppedAfter: number | null): Error | null {
  // One stop is one failure, however often it is drawn.
  const error = useMemo(
    () => (stoppedAfter === null ? null : new ReminderLookupLimitError(stoppedAfter)),
    [stoppedAfter],
  )
  useEffect(() => {
    if (error) console.warn(`[recap] ${describeError(error)}`)
  }, [error])
  return error
}
