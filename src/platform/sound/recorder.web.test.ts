/** @jest-environment node */
import '../testing/indexedDb'

import { blobAt } from '../storage/files.web'
import type { RecorderReport } from './recorder.types'
import { prepareRecorder } from './recorder.web'
import { joinTake, writeTakePart } from './takeParts.web'

jest.mock('./takeParts.web', () => {
  const real = jest.requireActual<typeof import('./takeParts.web')>('./takeParts.web')
  return { ...real, writeTakePart: jest.fn(real.writeTakePart) }
})

class BrowserRecorder extends EventTarget {
  static latest: BrowserRecorder
  static isTypeSupported = () => true
  state = 'inactive'
  constructor() {
    super()
    BrowserRecorder.latest = this
  }
  start() {
    this.state = 'recording'
  }
  hear(said: string) {
    this.dispatchEvent(Object.assign(new Event('dataavailable'), { data: new Blob([said]) }))
  }
  stop() {
    this.state = 'inactive'
    queueMicrotask(() => {
      this.hear('end')
      this.dispatchEvent(new Event('stop'))
    })
  }
}
const track = { muted: false, stop: jest.fn() }
const silentMeter = { connect: () => {}, fftSize: 0 }

beforeAll(() => {
  Object.defineProperty(globalThis, 'navigator', {
    value: {
      mediaDevices: {
        getUserMedia: async () => ({ getTracks: () => [track], getAudioTracks: () => [track] }),
      },
    },
  })
  Object.assign(globalThis, {
    MediaRecorder: BrowserRecorder,
    AudioContext: class {
      state = 'suspended'
      createAnalyser = () => silentMeter
      createMediaStreamSource = () => silentMeter
      resume = async () => {}
      close = async () => {}
    },
  })
})

test('parts that the browser had no room for are written later, in their order', async () => {
  const recorder = await prepareRecorder(() => {})
  recorder.record()
  const browser = BrowserRecorder.latest
  browser.hear('one ')
  const refuse = new Error('QuotaExceededError')
  jest.mocked(writeTakePart).mockRejectedValue(refuse)
  browser.hear('two ')
  await expect(recorder.stop()).rejects.toBe(refuse)
  expect(track.stop).toHaveBeenCalled()

  const real = jest.requireActual<typeof import('./takeParts.web')>('./takeParts.web')
  jest.mocked(writeTakePart).mockImplementation(real.writeTakePart)
  await recorder.stop()
  await joinTake(recorder.address!)
  expect(await (await blobAt(recorder.address!)).text()).toBe('one two end')
})

test('a microphone that is unplugged is reported, and what it heard can be saved', async () => {
  const reports: RecorderReport[] = []
  const recorder = await prepareRecorder((report) => reports.push(report))
  recorder.record()
  expect(recorder.read()).toMatchObject({ isRecording: true, levelDbfs: null })
  BrowserRecorder.latest.hear('before ')
  BrowserRecorder.latest.stop()
  await new Promise((resolve) => setTimeout(resolve))
  expect(reports).toMatchObject([{ type: 'failed' }])
  expect(recorder.read()).toMatchObject({ isRecording: false, canRecord: false })
  await recorder.stop()
  await joinTake(recorder.address!)
  expect(await (await blobAt(recorder.address!)).text()).toBe('before end')
})

test('a take cannot go on while a call holds the microphone', async () => {
  const recorder = await prepareRecorder(() => {})
  recorder.record()
  track.muted = true
  expect(() => recorder.record()).toThrow('holds the microphone')
  track.muted = false
  recorder.record()
  expect(recorder.read()).toMatchObject({ isRecording: true })
  await recorder.stop()
})

test('a computer without a microphone fails as a phone whose microphone is taken', async () => {
  const { mediaDevices } = navigator
  jest
    .spyOn(mediaDevices, 'getUserMedia')
    .mockRejectedValueOnce(new DOMException('', 'NotFoundError'))
  await expect(prepareRecorder(() => {})).rejects.toMatchObject({ code: 'ERR_RECORDING_DISABLED' })
})
