import { AudioModule, type RecordingStatus } from 'expo-audio'
import { Platform } from 'react-native'

import { prepareRecorder } from './recorder'
import type { RecorderReport } from './recorder.types'

// The module's own recorder, with the habits that its Android and iOS sides have.
class NativeRecorder {
  static latest: NativeRecorder
  static refuses = (_extension: string) => false
  static keepsSilent = false
  uri = 'file:///documents/Audio/recording-1.m4a'
  isRecording = false
  status = { canRecord: true, isRecording: false, durationMillis: 0, metering: -30 }
  isBroken = false
  isReleased = false
  tell: (status: Partial<RecordingStatus>) => void = () => {}
  limits: unknown[] = []

  constructor(readonly settings: { extension: string }) {
    NativeRecorder.latest = this
  }
  addListener(_event: string, listener: (status: RecordingStatus) => void) {
    this.tell = (status) => listener(status as RecordingStatus)
    return { remove: () => (this.tell = () => {}) }
  }
  async prepareToRecordAsync() {
    if (NativeRecorder.refuses(this.settings.extension))
      throw new Error('Failed to create recorder')
  }
  record(options?: { forDuration: number }) {
    this.limits.push(options?.forDuration)
    // iOS goes on only after a pause that it knows of.
    if (this.status.isRecording || NativeRecorder.keepsSilent) return
    this.isRecording = true
    this.status = { ...this.status, isRecording: true }
  }
  pause() {
    this.status = { ...this.status, isRecording: false }
  }
  getStatus() {
    return this.status
  }
  async stop() {
    this.isRecording = false
    this.status = { ...this.status, canRecord: false, isRecording: false, durationMillis: 0 }
    return Platform.OS === 'android' && !this.isBroken ? { url: this.uri } : {}
  }
  release() {
    this.isReleased = true
  }
}

jest.mock('expo-audio', () => ({
  AudioModule: {},
  AudioQuality: { HIGH: 96 },
  IOSOutputFormat: { MPEG4AAC: 'aac ' },
}))

const reports: RecorderReport[] = []
async function recordOn(system: 'ios' | 'android') {
  jest.replaceProperty(Platform, 'OS', system)
  const recorder = await prepareRecorder((report) => reports.push(report))
  recorder.record(60_000)
  return { recorder, native: NativeRecorder.latest }
}

beforeEach(() => {
  Object.assign(AudioModule, { AudioRecorder: NativeRecorder })
  reports.length = 0
  jest.useFakeTimers()
})
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

test('Android keeps quiet about a file that it could not finish: stopping rejects', async () => {
  const { recorder, native } = await recordOn('android')
  native.isBroken = true
  await expect(recorder.stop()).rejects.toThrow('could not finish')
  // What there is of it can still be saved, if the person wants to.
  await recorder.stop()
  expect(native.isReleased).toBe(true)
})

test('the length of a take that ended while the app slept is not lost', async () => {
  const { recorder, native } = await recordOn('android')
  expect(native.limits).toEqual([60])
  native.status.durationMillis = 5000
  recorder.read()
  jest.setSystemTime(Date.now() + 40_000)
  await native.stop()
  native.tell({ isFinished: true, hasError: false })
  expect(reports).toEqual([{ type: 'finished' }])
  expect(recorder.read()).toMatchObject({ recordedMs: 45_000, canRecord: false })
  await recorder.stop()
  expect(native.isReleased).toBe(true)
})

test('after a call, iOS goes on although it believes that it never paused', async () => {
  const { recorder, native } = await recordOn('ios')
  expect(native.limits).toEqual([undefined])
  native.isRecording = false
  expect(recorder.read()).toMatchObject({ isRecording: false, canRecord: true })
  recorder.record()
  expect(recorder.read().isRecording).toBe(true)
})

test.each(['ios', 'android'] as const)(
  'a take on %s survives the death of the app, where the system can write such files',
  async (system) => {
    expect((await recordOn(system)).native.settings.extension).toBe('.aac')
    NativeRecorder.refuses = (extension) => extension === '.aac'
    expect((await recordOn(system)).native.settings.extension).toBe('.m4a')
    NativeRecorder.refuses = () => true
    await expect(recordOn(system)).rejects.toThrow('Failed to create recorder')
    NativeRecorder.refuses = () => false
  },
)

test('trouble is told apart from an end', async () => {
  const { native } = await recordOn('ios')
  native.tell({ isFinished: true, hasError: true, error: 'encoder' })
  native.tell({ isFinished: true, hasError: true, mediaServicesDidReset: true })
  expect(reports).toEqual([{ type: 'failed', detail: 'encoder' }, { type: 'media_reset' }])
})

test('where iOS refuses a stream without a word, the next try makes an m4a', async () => {
  NativeRecorder.keepsSilent = true
  expect((await recordOn('ios')).recorder.read().isRecording).toBe(false)
  NativeRecorder.keepsSilent = false
  expect((await recordOn('ios')).native.settings.extension).toBe('.m4a')
})
