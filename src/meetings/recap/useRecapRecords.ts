import { api } from '@/foundations/api/functionReferences'
import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { useOrvoQuery, useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { useMeetingFacts } from '@/people/facts/factQueries'
import { useMeetingReminder } from '@/reminders/useMeetingReminder'

import { shownRecap } from './shownRecap'

/** What a finished recap is told with, beside the meeting itself. Nothing is asked before there is one. */
export function useRecapRecords(detail: MeetingDetail | null, opensOnFact: boolean) {
  const recap = shownRecap(detail)
  const meeting = detail?.meeting
  const isConversation = recap !== null && recap.content.kind !== 'internal'
  const hasDrafts = detail?.followup?.status === 'ready' || detail?.followup?.status === 'sent'

  const followup = useOrvoRecord(
    api.followup.followups.get,
    recap && hasDrafts ? { meetingId: recap.meetingId } : 'skip',
    'Follow-up',
  )
  const promises = useOrvoQuery(
    api.followup.promises.list,
    isConversation ? { meetingId: recap.meetingId, limit: 100 } : 'skip',
  )
  const reminder = useMeetingReminder((recap && meeting?.people[0]?.id) ?? null, meeting?.id ?? '')
  const facts = useMeetingFacts(isConversation || opensOnFact ? meeting?.id : undefined)

  return {
    followup,
    promises,
    reminder,
    facts,
    refresh() {
      if (recap && hasDrafts) void followup.reload()
      if (recap && meeting?.people[0]) void reminder.reload()
      if (isConversation) void promises.refresh()
    },
  }
}
