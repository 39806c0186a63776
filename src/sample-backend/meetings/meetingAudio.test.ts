import type { Meeting, Recording } from '@/foundations/api/meetingRecords'

import { problem } from '../frame'
import { DAY_MS, NOON } from '../testing/sampleWorld'
import { createMockPlayback, type MockPlaybackScenario } from './playback'
import {
  mockFailedMeeting,
  mockMeetingAudio,
  mockRetryRefusal,
  mockTranscriptionRetry,
  type MockTranscriptionRetryScenario,
} from './transcriptionRetry'

const RETENTION_DAYS = 30
const at = (instantMs: number) => new Date(instantMs).toISOString()

const failedMeeting = (scenario: MockTranscriptionRetryScenario = 'ok'): Meeting =>
  mockFailedMeeting({
    identityId: 'idn_personal',
    person: { id: 'per', displayName: 'Ann', company: null },
    now: NOON,
    retentionDays: RETENTION_DAYS,
    scenario,
    durationSeconds: 21_600,
  })

const recording = (given: Partial<Recording> = {}): Recording => ({
  id: 'rec',
  meetingId: 'mtg_failed',
  state: 'uploaded',
  contentType: 'audio/mp4',
  expectedBytes: 1,
  actualBytes: 1,
  durationSeconds: 61,
  uploadExpiresAt: at(NOON),
  uploadedAt: at(NOON),
  deleteAfter: null,
  createdAt: at(NOON),
  ...given,
})

describe('transcribing again', () => {
  test.each<[MockTranscriptionRetryScenario, boolean, string, string | null]>([
    ['ok', true, 'available', null],
    ['ok', false, 'consent_missing', 'consent_missing'],
    ['fails_again', true, 'available', null],
    ['rate_limited', true, 'available', null],
    ['already_running', true, 'available', 'already_running'],
    ['audio_gone', true, 'audio_gone', 'audio_gone'],
    ['consent_missing', true, 'consent_missing', 'consent_missing'],
    ['not_allowed', false, 'not_allowed', null],
  ])('under "%s" (permission: %s) is %s', (scenario, aiAllowed, expected, refusal) => {
    const meeting = failedMeeting(scenario)
    const audio = mockMeetingAudio(meeting, [], RETENTION_DAYS, NOON)
    const availability = mockTranscriptionRetry(meeting, audio, scenario, aiAllowed)
    expect(availability).toBe(expected)
    expect(mockRetryRefusal(meeting, availability, scenario)).toBe(refusal)
  })

  test.each<[Partial<Meeting>, string]>([
    [{ status: 'transcribing', failureReason: null }, 'already_running'],
    [{ status: 'ready', failureReason: null }, 'not_failed'],
    [{ failureReason: 'upload_failed' }, 'not_a_transcription_failure'],
  ])('is refused for a meeting that is %j', (given, refusal) => {
    const meeting = { ...failedMeeting(), ...given }
    expect(mockTranscriptionRetry(meeting, null, 'ok', true)).toBeNull()
    expect(mockRetryRefusal(meeting, null, 'ok')).toBe(refusal)
  })

  test('the sound is kept from its upload, or as long as the recording says', () => {
    const keptUntil = (...recordings: Recording[]) =>
      mockMeetingAudio(failedMeeting(), recordings, RETENTION_DAYS, NOON)?.keptUntil
    expect(keptUntil()).toBe(at(NOON - 26 * 3_600_000 + RETENTION_DAYS * DAY_MS))
    expect(keptUntil(recording())).toBe(at(NOON + RETENTION_DAYS * DAY_MS))
    expect(keptUntil(recording({ deleteAfter: at(NOON + 1) }))).toBe(at(NOON + 1))
    expect(keptUntil(recording({ deleteAfter: at(NOON) }))).toBeUndefined()
    expect(keptUntil(recording(), recording({ state: 'pending' }))).toBeUndefined()
  })
})

describe('playback', () => {
  const clock = { now: NOON }
  beforeEach(() => {
    clock.now = NOON
  })

  const createPlayback = (
    scenario: MockPlaybackScenario,
    meeting: Partial<Meeting> = { status: 'ready' },
    recordings: Recording[] = [],
  ) =>
    createMockPlayback({
      now: () => clock.now,
      meeting: (id) => (id === 'mtg_failed' ? { ...failedMeeting(), ...meeting } : null),
      recordings: () => recordings,
      retentionDays: RETENTION_DAYS,
      scenario,
      audio: async (seconds) => {
        clock.now += 5000
        return `blob:sample-${seconds}`
      },
      problem,
    })

  const sample = 'blob:sample-21600'
  test.each<[MockPlaybackScenario, object]>([
    ['ok', { status: 'ready', url: sample, ttlSeconds: 300, contentType: 'audio/wav' }],
    ['slow', { status: 'ready', url: sample }],
    ['short_link', { status: 'ready', url: sample, ttlSeconds: 20 }],
    ['broken', { status: 'ready', url: expect.stringContaining('.invalid/mock-recording') }],
    ['deleted', { status: 'unavailable', reason: 'deleted' }],
    ['processing', { status: 'unavailable', reason: 'processing' }],
    ['not_uploaded', { status: 'unavailable', reason: 'not_uploaded' }],
    ['rate_limited', { problem: 'rate_limited', retryAfterMs: 1_500_000 }],
    ['rate_limited_no_time', { problem: 'rate_limited', retryAfterMs: null }],
    ['error', { problem: 'internal_error' }],
  ])('under "%s" a link is answered with %j', async (scenario, answer) => {
    const { url, availability } = createPlayback(scenario)
    expect(await url('mtg_failed').catch((refusal: unknown) => refusal)).toMatchObject(answer)
    const isUnavailable = 'status' in answer && answer.status === 'unavailable'
    expect(availability('mtg_failed')).toEqual(isUnavailable ? answer : { status: 'ready' })
  })

  test.each<[string, Partial<Meeting>, Recording[], string | undefined]>([
    ['awaiting its upload', { status: 'awaiting_upload' }, [], 'not_uploaded'],
    ['being transcribed', { status: 'transcribing' }, [recording()], 'processing'],
    ['whose recap is being written', { status: 'recapping' }, [recording()], undefined],
    [
      'with a newer upload on its way',
      {},
      [recording(), recording({ state: 'pending' })],
      'not_uploaded',
    ],
    ['whose sound was deleted', {}, [recording({ state: 'deleted' })], 'deleted'],
    ['whose sound is due for deletion', {}, [recording({ deleteAfter: at(NOON) })], 'deleted'],
    ['older than sound is kept', { startedAt: at(NOON - 30 * DAY_MS) }, [], 'deleted'],
  ])('a meeting %s', (_which, meeting, recordings, reason) => {
    expect(createPlayback('ok', meeting, recordings).availability('mtg_failed')).toEqual(
      reason ? { status: 'unavailable', reason } : { status: 'ready' },
    )
  })

  test('a link lives from when it is handed out, and an unknown meeting has none', async () => {
    const { url, availability } = createPlayback('ok', {}, [recording()])
    expect(await url('mtg_failed')).toMatchObject({
      url: 'blob:sample-61',
      contentType: 'audio/mp4',
      expiresAt: at(NOON + 5000 + 300_000),
    })
    expect(availability('mtg_gone')).toEqual({ status: 'unavailable', reason: 'not_uploaded' })
    await expect(url('mtg_gone')).rejects.toMatchObject({ problem: 'not_found' })
  })
})
