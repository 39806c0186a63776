import type { UploadTicket } from '@/foundations/api/accountRecords'

import { createMockBackend } from '../createMockBackend'
import { createMockClient } from '../createMockClient'
import type { MockClientOptions } from '../createMockClient'

/** A Friday morning in the sample account's zone. */
export const SAMPLE_NOW = Date.parse('2026-11-20T02:00:00.000Z')

const opened: (() => void)[] = []
afterEach(() => opened.splice(0).forEach((dispose) => dispose()))

/** The sample backend behind the real facade, on a clock that the test turns; it answers at once. */
export function sampleBackend(options: MockClientOptions = {}) {
  const clock = { now: SAMPLE_NOW }
  const mock = createMockClient({
    now: () => clock.now,
    latencyMs: 0,
    aiProcessingConsent: true,
    ...options,
  })
  const { convex, backend } = createMockBackend(mock)
  opened.push(() => {
    convex.close()
    mock.dispose()
  })
  const { api } = backend

  let keys = 0
  const nextKey = () => `test-key-${++keys}`
  const recording: Parameters<typeof api.prepareRecording>[0] = {
    source: 'in_person',
    personIds: ['per_lena'],
    consentRecorded: true,
    startedAt: new Date(SAMPLE_NOW).toISOString(),
    contentType: 'audio/mp4',
    expectedBytes: 2048,
  }

  return {
    clock,
    mock,
    convex,
    api,
    recording,
    nextKey,
    prepare: (more: Partial<Parameters<typeof api.prepareRecording>[0]> = {}) =>
      api.prepareRecording({ ...recording, ...more }, nextKey()),
    /** Sends the file and reports it, as the upload does. */
    async upload({ recording, upload }: { recording: { id: string }; upload: UploadTicket }) {
      await api.putRecordingFile(upload, 'file:///take.m4a')
      return api.completeRecording(recording.id, { durationSeconds: 90 }, nextKey())
    },
  }
}
