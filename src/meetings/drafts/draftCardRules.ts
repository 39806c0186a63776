import type { HandoffChannel } from '@/foundations/api/meetingRecords'

import { CHANNEL_APP } from './followupWording'

export const CHANNEL_NAME: Record<HandoffChannel, string> = { email: 'Email', whatsapp: 'WhatsApp' }

export const sendName = (channel: HandoffChannel): string => `Send in ${CHANNEL_APP[channel]}`

/** Who the draft goes to. `team`: it goes to colleagues, whom nobody has named yet. */
export function draftRecipient(
  channel: HandoffChannel,
  recipient: string | null,
  team: boolean,
): string {
  if (recipient) return `To ${recipient}`
  if (channel === 'email') {
    return team ? 'You choose who it goes to in Mail' : 'No address yet'
  }
  return team ? 'You choose the chat in WhatsApp' : 'No number yet'
}

/** How many lines of a draft show before "Show more". */
export function draftLineLimit(channel: HandoffChannel, compact = false): number {
  if (channel === 'email') return compact ? 4 : 6
  return compact ? 3 : 4
}

/** A draft without its empty lines, for a short preview. */
export const draftPreview = (text: string): string =>
  text
    .split('\n')
    .filter((line) => line.trim())
    .join('\n')

export const cutOffByLines = (lines: number | null, limit: number): boolean =>
  lines !== null && lines > limit

/** Browsers do not tell of lines, but of text that does not fit. */
export const cutOffByHeight = (
  element: { scrollHeight: number; clientHeight: number } | null,
): boolean => element !== null && element.scrollHeight > element.clientHeight + 1

const SHORT_BELOW: Record<HandoffChannel, number> = { email: 200, whatsapp: 236 }
const MORE_BUTTON_WIDTH = 104

/** Whether a row of actions has no room for the long name of the send button. */
export const isShortRow = (
  rowWidth: number | null,
  channel: HandoffChannel,
  hasMoreButton: boolean,
): boolean =>
  rowWidth !== null && rowWidth < SHORT_BELOW[channel] + (hasMoreButton ? MORE_BUTTON_WIDTH : 0)
