import { phone, resetPhone } from '@/platform/testing/phoneInMemory'

import {
  enableRecordingSession,
  holdPlaybackForRecording,
  preparePlaybackSession,
  recordingHoldsPlayback,
  releaseRecordingSession,
  setRecordingHoldListener,
} from './audioSession'

beforeEach(resetPhone)

test('playback stays silent until every recording has let go, each of them once', async () => {
  let silenced = 0
  setRecordingHoldListener(() => (silenced += 1))
  const first = holdPlaybackForRecording()
  const second = holdPlaybackForRecording()
  expect(silenced).toBe(2)
  first()
  first()
  expect(recordingHoldsPlayback()).toBe(true)

  phone.audio = 'recording'
  await preparePlaybackSession()
  expect(phone.audio).toBe('recording')
  second()
  expect(recordingHoldsPlayback()).toBe(false)
  await preparePlaybackSession()
  expect(phone.audio).toBe('playback')
})

test('a take that is still closing does not take the microphone from the next one', async () => {
  await enableRecordingSession({ background: true })
  await enableRecordingSession({ background: false })
  await releaseRecordingSession()
  expect(phone.audio).toBe('recording')
  await releaseRecordingSession()
  expect(phone.audio).toBe('playback')
})
