/*
 * Reads the follow-up of a meeting and records that its drafts were handed off through a channel.
 * Both methods get the meeting entry from pipeline.require and return the followup object they
 * find there, so a hand-off changes that object in place. Recording one also adds an event per
 * person of the meeting, then passes the same time to frame.touchPeople.
 */
import type { Followup } from '@/foundations/api/meetingRecords'
import type { FollowupSent } from '@/foundations/api/operations'

import { isInstant } from '../frame'
import type { Frame } from '../frame'
import type { Pipeline } from '../meetings/pipeline'

export function createFollowups(frame: Frame, pipeline: Pipeline) {
  const { iso, problem } = frame

  return {
    getFollowup(meetingId: string): Followup {
      const { followup } = pipeline.require(meetingId)
      if (!followup) throw problem('not_found', `Meeting ${meetingId} has no follow-up yet`)
      return followup
    },

    markFollowupSent(meetingId: string, { channel, sentAt }: FollowupSent): Followup {
      const { meeting, followup } = pipeline.require(meetingId)
      // A follow-up already sent may be marked again, so a second channel can be added to sent.
      if (!followup || (followup.status !== 'ready' && followup.status !== 'sent')) {
        throw problem('invalid_state', 'There are no drafts to hand off yet')
      }
      if (sentAt !== undefined && !isInstant(sentAt)) {
        throw problem('validation_failed', 'sentAt must be an ISO 8601 instant with an offset')
      }
      // Rewrites any offset as UTC: 2026-11-18T17:00:00+13:00 is stored as
      // 2026-11-18T04:00:00.000Z.
      const occurredAt = sentAt === undefined ? iso() : new Date(sentAt).toISOString()
      followup.sent[channel] = occurredAt
      followup.status = 'sent'
      followup.updatedAt = occurredAt
      for (const { id } of meeting.people) {
        frame.addEvent({
          personId: id,
          kind: 'followup_sent',
          occurredAt,
          meetingId,
          followupId: followup.id,
          details: { channel },
        })
      }
      frame.touchPeople(meeting, occurredAt)
      return followup
    },
  }
}
