import type { PersonEvent } from '@/foundations/api/meetingRecords'

import { capitalised } from './capitalised'
import type { Tone } from './chips'
import { channelLabel, MEETING_ICONS, meetingSourceLabel } from './meetingWords'
import { readDay } from './readDay'

const CHANNEL_ICONS = {
  email: 'envelope.fill',
  whatsapp: 'message.fill',
  phone: 'phone.fill',
} as const

const REACHED_OUT_WORDS = {
  email: 'Got in touch by email',
  whatsapp: 'Got in touch on WhatsApp',
  phone: 'Got in touch by phone',
} as const

export type TimelineIcon =
  | (typeof MEETING_ICONS)[keyof typeof MEETING_ICONS]
  | (typeof CHANNEL_ICONS)[keyof typeof CHANNEL_ICONS]
  | 'person.badge.plus'
  | 'person.crop.circle.badge.plus'
  | 'doc.text'
  | 'paperplane.fill'
  | 'bell.fill'
  | 'checkmark.circle.fill'
  | 'camera.fill'
  | 'circle.fill'

type WhatHappened = {
  title: string
  icon: TimelineIcon
  tone: Tone
  /** The meeting that the row opens. */
  meetingId: string | null
}

export type TimelineRow = WhatHappened & {
  key: string
  /** The day, null when it cannot be read. */
  detail: string | null
}

export function describeTimelineEvent(event: PersonEvent, zone: string, now: Date): TimelineRow {
  const day = readDay('timeline occurredAt', event.occurredAt, zone, now)
  return {
    key: event.id,
    detail: day && capitalised(day),
    ...whatHappened(event),
  }
}

function whatHappened(event: PersonEvent): WhatHappened {
  const opensNothing = { meetingId: null }
  const opensMeeting = { meetingId: event.meetingId }
  switch (event.kind) {
    case 'person_created':
      return {
        title: 'Added to People',
        icon: 'person.badge.plus',
        tone: 'neutral',
        ...opensNothing,
      }
    case 'share_back_received':
      return {
        title: 'Shared their details with you',
        icon: 'person.crop.circle.badge.plus',
        tone: 'neutral',
        ...opensNothing,
      }
    case 'meeting_linked': {
      const { source, context } = event.details
      return {
        title: withText(meetingSourceLabel(source), context),
        icon: (source && MEETING_ICONS[source]) ?? MEETING_ICONS.in_person,
        tone: 'orvo',
        ...opensMeeting,
      }
    }
    case 'recap_ready':
      return { title: 'Recap ready', icon: 'doc.text', tone: 'orvo', ...opensMeeting }
    case 'followup_sent': {
      const { channel } = event.details
      return {
        title: channelLabel(channel),
        icon: CHANNEL_ICONS[channel] ?? 'paperplane.fill',
        tone: 'brand',
        ...opensMeeting,
      }
    }
    case 'reminder_created':
      return {
        title: withText('Reminder set', event.details.text),
        icon: 'bell.fill',
        tone: 'warn',
        ...opensNothing,
      }
    case 'reminder_completed':
      return {
        title: withText('Reminder done', event.details.text),
        icon: 'checkmark.circle.fill',
        tone: 'neutral',
        ...opensNothing,
      }
    case 'reached_out': {
      const { channel } = event.details
      return {
        title: REACHED_OUT_WORDS[channel] ?? 'Got in touch',
        icon: CHANNEL_ICONS[channel] ?? 'paperplane.fill',
        tone: 'brand',
        ...opensNothing,
      }
    }
    case 'selfie_added':
      return {
        title: 'Took a selfie with you',
        icon: 'camera.fill',
        tone: 'orvo',
        ...opensNothing,
      }
    default:
      warnOfUnknownKind((event as { kind: string }).kind)
      return { title: 'Activity', icon: 'circle.fill', tone: 'neutral', ...opensMeeting }
  }
}

const withText = (title: string, text: string | undefined) =>
  text?.trim() ? `${title} · ${text.trim()}` : title

const unknownKinds = new Set<string>()

function warnOfUnknownKind(kind: string) {
  if (unknownKinds.has(kind)) return
  unknownKinds.add(kind)
  console.warn(`[people] unknown timeline event kind "${kind}"`)
}
