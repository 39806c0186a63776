import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { capitalised } from '@/foundations/words/capitalised'
import { type Chip, dueChip } from '@/foundations/words/chips'
import { meetingStatusWords } from '@/foundations/words/meetingWords'
import { describeLastContact, personHeadline } from '@/foundations/words/peopleWords'
import { readDay } from '@/foundations/words/readDay'

const NO_MEETING_YET = 'No meeting yet'

export type PersonRowParts = {
  name: string
  when: string | null
  detail: string
  chips: Chip[]
  spoken: string
}

/** What a row of the people list says. */
export function personRowParts(person: PersonListItem, zone: string, now: Date): PersonRowParts {
  const lastContact = describeLastContact(person, zone, now)
  const organisation = person.company?.trim() || person.role?.trim()
  const due = dueChip(person, zone, now)
  const status = organisation ? statusChip(person.latestMeeting) : null
  // Beside a meeting that is not ready only what still has to be done is worth a second chip.
  const showsDue = !status || person.followupStatus === 'ready' || person.nextReminder
  return {
    name: person.displayName,
    ...whenAndDetail(person, organisation, lastContact, zone, now),
    chips: [status, due && showsDue ? capitalisedChip(due) : null].filter((chip) => chip !== null),
    spoken: [
      person.displayName,
      personHeadline(person),
      lastContact.replaceAll(' · ', ', '),
      due?.label,
    ]
      .filter(Boolean)
      .join(', '),
  }
}

function whenAndDetail(
  { latestMeeting, source, createdAt }: PersonListItem,
  organisation: string | undefined,
  lastContact: string,
  zone: string,
  now: Date,
): Pick<PersonRowParts, 'when' | 'detail'> {
  if (latestMeeting && organisation) {
    const { startedAt } = latestMeeting
    const day = startedAt && readDay('latestMeeting.startedAt', startedAt, zone, now)
    return { when: day ? capitalised(day) : null, detail: organisation }
  }
  if (latestMeeting) return { when: null, detail: lastContact }
  if (organisation) return { when: NO_MEETING_YET, detail: organisation }
  if (source === 'share_back') return { when: NO_MEETING_YET, detail: 'Shared details back' }
  const added = readDay('createdAt', createdAt, zone, now)
  return { when: NO_MEETING_YET, detail: added ? `Added ${added}` : 'Added' }
}

function statusChip(meeting: PersonListItem['latestMeeting']): Chip | null {
  if (!meeting || meeting.status === 'ready') return null
  const tone =
    meeting.status === 'failed' ? 'bad' : meeting.status === 'awaiting_upload' ? 'neutral' : 'warn'
  return { label: capitalised(meetingStatusWords(meeting.status)), tone }
}

const capitalisedChip = ({ label, tone }: Chip): Chip => ({ label: capitalised(label), tone })
