import { api } from '@/foundations/api/functionReferences'
import type { MeetingListItem, PersonEvent, Reminder } from '@/foundations/api/meetingRecords'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { useOrvoQuery, useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'

import { usePersonPhoto } from '../details/usePersonPhoto'

const MEETINGS_PAGE = 20
const MOST_REMINDERS = 100

export type PersonRecords = ReturnType<typeof usePersonRecords>

/** Everything a person's page follows. It cannot show without the person, timeline and reminders. */
export function usePersonRecords(personId: string) {
  const person = useOrvoRecord(api.people.people.get, { personId }, 'Person')
  const timeline = useOrvoPages<PersonEvent>(api.people.timeline.list, { personId })
  const reminders = useOrvoQuery(api.followup.reminders.list, {
    personId,
    status: 'scheduled',
    limit: MOST_REMINDERS,
  })
  const meetings = useOrvoPages<MeetingListItem>(api.recording.meetings.list, {
    personId,
    limit: MEETINGS_PAGE,
  })
  const userZone = useUserZone()
  const now = useNow()
  const photo = usePersonPhoto(personId, person.data?.updatedAt ?? null, now)

  const core = [person, timeline.first, reminders]
  const failed = core.filter(({ status }) => status === 'error')
  const followed = [...core, meetings.first]
  return {
    person: person.data,
    timeline,
    meetings,
    nextReminder: earliest(reminders.data?.items ?? []),
    userZone,
    now,
    photo,
    isReady: core.every(({ data }) => data) && userZone.fallback !== 'loading',
    /** The page cannot show. */
    failure: failed.find(({ data }) => !data)?.error ?? null,
    /** What the page shows may be out of date. */
    staleError: failed[0]?.error ?? null,
    retry: () => failed.forEach(({ reload }) => void reload()),
    refreshing: followed.some(({ refreshing }) => refreshing),
    refresh() {
      followed.forEach(({ refresh }) => void refresh())
      photo.reload()
      if (userZone.fallback === 'error') void userZone.reload()
    },
  }
}

const earliest = (reminders: readonly Reminder[]): Reminder | null =>
  reminders
    .filter(({ status }) => status === 'scheduled')
    .reduce<Reminder | null>(
      (first, next) => (first && Date.parse(first.dueAt) <= Date.parse(next.dueAt) ? first : next),
      null,
    )
