import { AudioModule, type RecordingStatus } from 'expo-audio'
import { Platform } from 'react-native'

import { prepareRecorder } from './recorder'
import type { RecorderReport } from './recorder.types'

// The module's own recorder, which keeps its books as its Android and iOS sides do.
class NativeRecorder {
  static latest: NativeRecorder
  static refuses = (_extension: string) => false
  /** iOS keeps its own recorder still, during a call for example. */
  static standsStill = false
  uri = 'file:///documents/Audio/recording-1.m4a'
  isBroken = false
  isReleased = false
  tell: (status: Partial<RecordingStatus>) => void = () => {}
  limits: unknown[] = []
  private phase: 'prepared' | 'recording' | 'paused' | 'stopped' = 'prepared'
  private runs = false
  private countedMs = 0
  private countsSince = 0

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
  get isRecording() {
    return this.runs && !NativeRecorder.standsStill
  }
  record(options?: { forDuration: number }) {
    this.limits.push(options?.forDuration)
    if (this.phase !== 'prepared' && this.phase !== 'paused') return
    this.phase = 'recording'
    this.countsSince = Date.now()
    this.runs = !NativeRecorder.standsStill
  }
  pause() {
    if (this.phase !== 'recording') return
    this.countedMs = this.getStatus().durationMillis
    this.phase = 'paused'
    this.runs = false
  }
  getStatus() {
    const isRecording = this.phase === 'recording'
    return {
      canRecord: this.phase !== 'stopped',
      isRecording,
      durationMillis: this.countedMs + (isRecording ? Date.now() - this.countsSince : 0),
      metering: -30,
    }
  }
  async stop() {
    this.phase = 'stopped'
    this.runs = false
    this.countedMs = 0
    return Platform.OS === 'android' && !this.isBroken ? { url: this.uri } : {}
  }
  /** A call begins: iOS stops the recorder itself, and the module keeps counting. */
  isCalled() {
    NativeRecorder.standsStill = true
    this.runs = false
  }
  /** The call is over: the module lets those go on that it knows to be paused. */
  hungUp() {
    NativeRecorder.standsStill = false
    if (this.phase === 'paused') this.record()
  }
  release() {
    this.isReleased = true
  }
}

let mockFileSize = 0
jest.unmock('./recorder')
jest.mock('../storage/filesNow', () => ({
  filesNow: { stat: () => ({ exists: true, sizeInBytes: mockFileSize, modifiedAt: null }) },
}))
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

const pass = (ms: number) => jest.setSystemTime(Date.now() + ms)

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
  pass(5000)
  recorder.read()
  pass(40_000)
  await native.stop()
  native.tell({ isFinished: true, hasError: false })
  expect(reports).toEqual([{ type: 'finished' }])
  expect(recorder.read()).toMatchObject({ recordedMs: 45_000, canRecord: false })
  await recorder.stop()
  expect(native.isReleased).toBe(true)
})

test('a full disk, which Android passes over, is reported once, with the sound that there is', async () => {
  const { recorder } = await recordOn('android')
  const listen = (seconds: number, bytesPerSecond: number) => {
    for (let second = 0; second < seconds; second += 1) {
      pass(1000)
      mockFileSize += bytesPerSecond
      recorder.read()
    }
  }
  listen(120, 8000)
  // The app sleeps, and the file grows on.
  pass(3_600_000)
  listen(20, 0)
  listen(20, 8000)
  expect(reports).toEqual([])
  listen(120, 0)
  expect(reports).toEqual([{ type: 'failed', detail: 'The file stopped growing' }])
  expect(recorder.read().recordedMs).toBeLessThan(3_600_000 + 200_000)
})

test('a call stops the length of a take on an iPhone, which goes on afterwards', async () => {
  const { recorder, native } = await recordOn('ios')
  expect(native.limits).toEqual([undefined])
  pass(5000)
  recorder.read()
  native.isCalled()
  pass(60_000)
  expect(recorder.read()).toMatchObject({ isRecording: false, canRecord: true, recordedMs: 5000 })

  expect(() => recorder.record()).toThrow('did not let')
  pass(60_000)
  expect(recorder.read()).toMatchObject({ isRecording: false, canRecord: true, recordedMs: 5000 })

  native.hungUp()
  pass(1000)
  expect(recorder.read()).toMatchObject({ isRecording: true, recordedMs: 6000 })
  // The call said nothing about streams.
  expect((await recordOn('ios')).native.settings.extension).toBe('.aac')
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

test('trouble is told apart from an end, and nothing records on behind it', async () => {
  const { recorder, native } = await recordOn('ios')
  pass(5000)
  native.tell({ isFinished: true, hasError: true, error: 'encoder' })
  native.tell({ isFinished: true, hasError: true, mediaServicesDidReset: true })
  expect(reports).toEqual([{ type: 'failed', detail: 'encoder' }, { type: 'media_reset' }])
  expect(native.isReleased).toBe(true)
  expect(recorder.read()).toMatchObject({ recordedMs: 5000, canRecord: false })
  await recorder.stop()
})

test('where iOS refuses a stream without a word, the next try makes an m4a', async () => {
  NativeRecorder.standsStill = true
  await expect(recordOn('ios')).rejects.toThrow('did not let')
  NativeRecorder.standsStill = false
  expect((await recordOn('ios')).native.settings.extension).toBe('.m4a')
})
