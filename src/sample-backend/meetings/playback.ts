/*
 * Answers whether the sound of a meeting can be played and, if so, hands out a link that expires.
 * Both answers rest on one decision, which weighs the scenario first, then the meeting's status,
 * then its latest recording. The link makes that decision again for itself, so it does not rely on
 * an earlier availability check. A recording that cannot be played is a normal reply with a
 * reason; an unknown meeting, a forced error or a rate limit is thrown.
 */
import { DAY_MS } from '@/contracts/time/spans'
import type {
  Meeting,
  PlaybackAvailability,
  PlaybackLink,
  Recording,
} from '@/foundations/api/meetingRecords'

import type { MakeProblem } from '../frame'

export const MOCK_PLAYBACK_SCENARIOS = [
  'ok',
  'slow',
  'deleted',
  'processing',
  'not_uploaded',
  'rate_limited',
  'rate_limited_no_time',
  'error',
  'short_link',
  'broken',
] as const
export type MockPlaybackScenario = (typeof MOCK_PLAYBACK_SCENARIOS)[number]

export const MOCK_PLAYBACK_SLOW_MS = 2500
export const MOCK_PLAYBACK_LINK_MS = 300_000
export const MOCK_PLAYBACK_SHORT_LINK_MS = 20_000
/** No name below "invalid" ever resolves. */
export const MOCK_PLAYBACK_PLACEHOLDER_URL = 'https://sample-audio.invalid/mock-recording'

const RATE_LIMIT_MS = 25 * 60_000

/**
 * Taken from the reply's own type, so the scenarios named like a reason can be returned as they
 * are.
 */
type Unavailability = Extract<PlaybackAvailability, { status: 'unavailable' }>['reason']

type MockPlaybackParts = {
  now: () => number
  meeting: (meetingId: string) => Meeting | null
  /** A meeting's recordings, oldest first. */
  recordings: (meetingId: string) => Recording[]
  retentionDays: number
  scenario: MockPlaybackScenario
  /** The address of audio that plays for about that long. */
  audio: (durationSeconds: number | null) => string | Promise<string>
  problem: MakeProblem
}

/** Tells whether a meeting's recording can be played, and hands out links to it. */
export function createMockPlayback(parts: MockPlaybackParts) {
  const { now, scenario, problem } = parts

  function unavailability(meeting: Meeting | null): Unavailability | null {
    // Availability answers an unknown meeting with this reason, while url has already thrown
    // not_found by then.
    if (!meeting) return 'not_uploaded'
    if (scenario === 'deleted' || scenario === 'processing' || scenario === 'not_uploaded') {
      return scenario
    }
    if (meeting.status === 'awaiting_upload') return 'not_uploaded'
    if (meeting.status === 'transcribing') return 'processing'

    // Recordings come oldest first, so after a second upload the last one decides.
    const recording = parts.recordings(meeting.id).at(-1)
    if (!recording) {
      // Without any recording the age of the meeting decides, counted from its start or else its
      // creation. With 30 retention days it is playable until the 30th day is full and deleted
      // from that instant on.
      const age = now() - Date.parse(meeting.startedAt ?? meeting.createdAt)
      return age >= parts.retentionDays * DAY_MS ? 'deleted' : null
    }
    if (recording.state === 'deleted') return 'deleted'
    if (recording.state !== 'uploaded') return 'not_uploaded'
    // A recording without a deletion date stays playable; one with a date is gone from that very
    // instant.
    return recording.deleteAfter && Date.parse(recording.deleteAfter) <= now() ? 'deleted' : null
  }

  return {
    availability(meetingId: string): PlaybackAvailability {
      const reason = unavailability(parts.meeting(meetingId))
      return reason ? { status: 'unavailable', reason } : { status: 'ready' }
    },

    async url(meetingId: string): Promise<PlaybackLink> {
      const meeting = parts.meeting(meetingId)
      if (!meeting) throw problem('not_found', 'Meeting not found')
      if (scenario === 'error') throw problem('internal_error', 'The mock could not make a link')

      const reason = unavailability(meeting)
      if (reason) return { status: 'unavailable', reason }
      // Comes after the unavailability, so a meeting that cannot be played says why instead of
      // asking the caller to wait.
      if (scenario === 'rate_limited' || scenario === 'rate_limited_no_time') {
        // The second scenario leaves the wait out, so that callers meet a rate limit without a
        // time.
        const extras = scenario === 'rate_limited' ? { retryAfterMs: RATE_LIMIT_MS } : undefined
        throw problem('rate_limited', 'Too many recordings played', extras)
      }

      const recording = parts.recordings(meetingId).at(-1)
      // The recording's own length comes first; the meeting's stands in where there is no
      // recording or it has no length.
      const durationSeconds = recording?.durationSeconds ?? meeting.durationSeconds
      const url =
        scenario === 'broken' ? MOCK_PLAYBACK_PLACEHOLDER_URL : await parts.audio(durationSeconds)
      // The same figure gives both times: 20_000 ms becomes a ttlSeconds of 20, 300_000 ms one of
      // 300.
      const lifetimeMs =
        scenario === 'short_link' ? MOCK_PLAYBACK_SHORT_LINK_MS : MOCK_PLAYBACK_LINK_MS
      return {
        status: 'ready',
        url,
        // Making the audio can take a while; the link's time starts when it is handed out.
        expiresAt: new Date(now() + lifetimeMs).toISOString(),
        ttlSeconds: lifetimeMs / 1000,
        contentType: recording?.contentType ?? 'audio/wav',
        durationSeconds,
      }
    },
  }
}
