import type {
  Meeting,
  SpeakerAssignment,
  SpeakerLabel,
  Transcript,
} from '@/foundations/api/meetingRecords'

import { clone } from '../frame'
import type { Frame } from '../frame'
import { MEETING_PEOPLE_MAX } from '../meetings/meetings'
import type { Pipeline } from '../meetings/pipeline'
import type { MeetingEntry } from '../state/mockState'

const SPEAKER_LABEL_MAX = 60

/** Lets the user say who spoke in a meeting. */
export function createSpeakers(frame: Frame, pipeline: Pipeline) {
  const { problem, iso } = frame

  function requireTranscript(entry: MeetingEntry): Transcript {
    if (!entry.transcript) throw problem('not_found', 'Transcript not found')
    return entry.transcript
  }

  function linkPerson(meeting: Meeting, personId: string) {
    const { id, displayName, company } = frame.requirePerson(personId)
    if (!meeting.people.some((person) => person.id === id)) {
      if (meeting.people.length >= MEETING_PEOPLE_MAX) {
        throw problem('validation_failed', 'Too many meeting people')
      }
      meeting.people.push({ id, displayName, company })
      frame.addEvent({
        personId: id,
        kind: 'meeting_linked',
        occurredAt: iso(),
        meetingId: meeting.id,
        details: {},
      })
      frame.touchPeople(meeting, meeting.startedAt ?? meeting.createdAt)
    }
    return displayName
  }

  function assignmentFor(label: SpeakerLabel, meeting: Meeting): SpeakerAssignment {
    switch (label.kind) {
      case 'person': {
        const { personId } = label
        return { kind: 'person', personId, displayName: linkPerson(meeting, personId) }
      }
      case 'unknown': {
        const name = label.label.trim()
        if (name.length < 1 || name.length > SPEAKER_LABEL_MAX) {
          throw problem('validation_failed', 'Speaker label must be 1 to 60 characters')
        }
        return { kind: 'unknown', label: name }
      }
      default:
        return label
    }
  }

  /** Keeps the new speakers, and remembers that the recap does not know of them yet. */
  function store(entry: MeetingEntry, transcript: Transcript, isChange: boolean): Transcript {
    if (isChange) entry.speakerRevision = (entry.speakerRevision ?? 0) + 1
    transcript.recapNeedsSpeakerUpdate = Boolean(transcript.recapNeedsSpeakerUpdate) || isChange
    entry.transcript = transcript
    return transcript
  }

  return {
    relabelSpeaker(meetingId: string, speaker: string, label: SpeakerAssignment): Transcript {
      const entry = pipeline.require(meetingId)
      const transcript = clone(requireTranscript(entry))
      const { speakers } = transcript
      const former = Object.hasOwn(speakers, speaker) ? speakers[speaker] : undefined
      if (!former) throw problem('validation_failed', 'Speaker not found')

      const assignment = assignmentFor(label, entry.meeting)
      const otherUsers = Object.keys(speakers).filter(
        (key) => key !== speaker && speakers[key]?.kind === 'user',
      )
      speakers[speaker] = assignment
      if (assignment.kind === 'user') {
        const [formerUser] = otherUsers
        // Two people were taken for each other: the other one was this speaker all along.
        if (former.kind !== 'user' && formerUser !== undefined && otherUsers.length === 1) {
          speakers[formerUser] = former
        }
        transcript.speakerAttribution = 'manual'
      } else if (former.kind === 'user' && otherUsers.length === 0) {
        transcript.speakerAttribution = 'guess'
      }
      return store(entry, transcript, !isSameSpeaker(former, assignment))
    },

    noneIsMe(meetingId: string): Transcript {
      const entry = pipeline.require(meetingId)
      const transcript = clone(requireTranscript(entry))
      const { speakers, segments } = transcript
      const inOrderOfSpeaking = [...new Set(segments.map(({ speaker }) => speaker))]
      const usersKeys = Object.keys(speakers).filter((key) => speakers[key]?.kind === 'user')
      for (const key of usersKeys) {
        const place = inOrderOfSpeaking.indexOf(key)
        const number = (place < 0 ? inOrderOfSpeaking.length : place) + 1
        speakers[key] = { kind: 'unknown', label: `Speaker ${number}` }
      }
      transcript.speakerAttribution = 'manual'
      return store(entry, transcript, usersKeys.length > 0)
    },
  }
}

function isSameSpeaker(a: SpeakerAssignment, b: SpeakerAssignment): boolean {
  if (a.kind === 'person' && b.kind === 'person') {
    return a.personId === b.personId && a.displayName === b.displayName
  }
  if (a.kind === 'unknown' && b.kind === 'unknown') return a.label === b.label
  return a.kind === b.kind
}
