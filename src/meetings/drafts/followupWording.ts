import type { Followup, FollowupSummary, HandoffChannel } from '@/foundations/api/meetingRecords'
import type { Instant } from '@/foundations/time/calendarDates'
import { channelLabel } from '@/foundations/words/meetingWords'
import { dayOfInstant } from '@/meetings/recap/dayOfInstant'

/** The app that opens a draft. */
export const CHANNEL_APP = {
  email: 'Mail',
  whatsapp: 'WhatsApp',
} as const satisfies Record<HandoffChannel, string>

/** What stands in place of the drafts; null when they can be shown. */
export function followupBlockedReason(
  followup: Pick<FollowupSummary, 'status'> | null,
  isTakingLong: boolean,
): string | null {
  switch (followup?.status) {
    case undefined:
      return 'No follow-up drafts were written for this meeting.'
    case 'pending':
      return isTakingLong
        ? 'The drafts are taking longer than usual. They appear here by themselves when ready.'
        : 'The drafts are still being written.'
    case 'failed':
      return 'Orvo could not write the drafts for this meeting.'
    case 'ready':
    case 'sent':
      return null
    default:
      // A newer backend may know more.
      return 'The drafts are not available in this version of Orvo.'
  }
}

export function channelMissingReason(
  channel: HandoffChannel,
  followup: Pick<Followup, HandoffChannel>,
): string | null {
  if (followup[channel]) return null
  return channel === 'email'
    ? 'No email draft for this meeting.'
    : 'No WhatsApp draft for this meeting.'
}

/** Such as "Sent by email · yesterday", one for each channel that was used. */
export function sentLabels(sent: Partial<Followup['sent']>, zone: string, now: Instant): string[] {
  const channels: HandoffChannel[] = ['email', 'whatsapp']
  return channels.flatMap((channel) => {
    const at = sent[channel]
    if (!at) return []
    const day = dayOfInstant(at, zone, now, `followup.sent.${channel}`)
    return [day ? `${channelLabel(channel)} · ${day}` : channelLabel(channel)]
  })
}
