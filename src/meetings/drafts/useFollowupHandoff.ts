import { useState } from 'react'

import type {
  Followup,
  FollowupSummary,
  HandoffChannel,
  PersonSummary,
} from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import type { QueryResult } from '@/foundations/queries/useOrvoQuery'
import { useNow } from '@/foundations/time/useNow'
import { dayOfInstant } from '@/meetings/recap/dayOfInstant'

import type { DraftChannelState } from './draftChannel'
import { channelMissingReason, followupBlockedReason } from './followupWording'
import { useDraftOpener } from './useDraftOpener'

export type FollowupHandoffInput = {
  meetingId: string
  /** Whom the follow-up may go to. */
  people: readonly Pick<PersonSummary, 'id'>[]
  summary: Pick<FollowupSummary, 'status'> | null
  /** The record of "followup/followups:get". */
  query: QueryResult<Followup>
  zone: string
  /** The drafts take longer than usual. */
  timedOut: boolean
}

export type FollowupHandoff = {
  followup: Followup | null
  /** It was written to somebody who is no longer part of this: the user picks who gets it. */
  isForAnother: boolean
  /** Why no drafts can be shown. */
  blocked: string | null
  loading: boolean
  loadError: OrvoApiError | null
  reload: () => Promise<void>
  /** A draft is being opened or marked as sent. */
  busy: boolean
  channel: (channel: HandoffChannel) => DraftChannelState
}

/** Hands a meeting's follow-up to Mail or WhatsApp and marks it as sent. */
export function useFollowupHandoff(input: FollowupHandoffInput): FollowupHandoff {
  const { meetingId, people, summary, query, zone, timedOut } = input
  const now = useNow()
  const [marked, setMarked] = useState<Followup | null>(null)
  const mark = useApiMutation('markFollowupSent', (api, channel: HandoffChannel) =>
    api.markFollowupSent(meetingId, { channel }),
  )

  const blocked = followupBlockedReason(summary, timedOut)
  // What belongs to another meeting is never shown, should one screen go through several.
  const ownMark = marked?.meetingId === meetingId ? marked : null
  const written = blocked === null ? newerOf(ownMark, query.data) : null
  const addressee = written?.personId ?? null
  const isForAnother = addressee !== null && !people.some(({ id }) => id === addressee)
  const followup = written && isForAnother ? withoutRecipient(written) : written

  const opener = useDraftOpener({
    drafts: followup,
    // A mark would tell everybody whom the meeting is with now that they were written to.
    isToBeNoted: () => !isForAnother,
    log: async (channel) => {
      const updated = await mark.mutate(channel)
      if (updated) setMarked(updated)
      return updated !== undefined
    },
  })

  const nothingToShow = blocked === null && followup === null
  return {
    followup,
    isForAnother,
    blocked,
    loading: nothingToShow && query.status === 'loading',
    loadError: nothingToShow ? query.error : null,
    reload: query.reload,
    busy: opener.busy,
    channel(channel) {
      // Whatever went out went to the person it was written to.
      const sentAt = isForAnother ? null : followup?.sent[channel]
      return {
        ...opener.channel(channel),
        draft: followup?.[channel] ?? null,
        missing: followup && channelMissingReason(channel, followup),
        sentDay: sentAt ? dayOfInstant(sentAt, zone, now, `followup.sent.${channel}`) : null,
        unmarkedError:
          !isForAnother && opener.unmarked === channel && mark.state.status === 'error'
            ? `The draft opened, but Orvo could not mark it as sent. ${userMessageFor(mark.state.error)}`
            : null,
      }
    },
  }
}

/** The reply to a mark stands until the backend sends something later. */
function newerOf(marked: Followup | null, loaded: Followup | null): Followup | null {
  if (!marked || !loaded) return marked ?? loaded
  return Date.parse(loaded.updatedAt) > Date.parse(marked.updatedAt) ? loaded : marked
}

/** The backend's links lead to the recipient too. */
const withoutRecipient = (followup: Followup): Followup => ({
  ...followup,
  email: followup.email && { ...followup.email, to: null, mailtoUrl: '' },
  whatsapp: followup.whatsapp && { ...followup.whatsapp, to: null, url: '' },
})
