import type { Notifications, PlannedNotification } from '../notices/notifications.types'
import type { AudioModes, Microphone } from '../sound/audioMode.types'
import type {
  PrepareRecorder,
  Recorder,
  RecorderReading,
  RecorderReport,
  RecordingFormat,
} from '../sound/recorder.types'
import { disk, files } from './filesInMemory'

/** What any recorder here hears. */
export const SAID = 'everything that was said'

type Faulty =
  | 'prepare'
  | 'record'
  | 'stop'
  | 'keepScreenOn'
  | 'audioMode'
  | 'planNotification'
  | 'cancelNotification'

const fresh = () => ({
  microphone: { granted: true, canAskAgain: true },
  /** What a person answers when the phone asks. */
  answer: true,
  notifications: { granted: true, canAskAgain: true },
  /** What reaches the microphone. */
  levelDbfs: -30 as number | null,
  /** A call has the microphone: recorders stand still. */
  isInCall: false,
  isScreenKeptOn: false,
  audio: 'playback' as 'playback' | 'recording' | 'recording in background',
  failing: new Set<Faulty>(),
  shown: new Map<string, string>(),
  /** Notifications that have yet to ring. */
  planned: new Map<string, PlannedNotification>(),
  /** The notification whose tap opened the app. */
  openedBy: null as string | null,
  recorders: [] as RecorderInMemory[],
})

/** Stands in for what a phone lends to a recording; a test changes it and looks at it. */
export const phone = fresh()
export const resetPhone = () => Object.assign(phone, fresh())
export const shownNotices = () => [...phone.shown.values()]

async function mayFail(what: Faulty) {
  await Promise.resolve()
  failNow(what)
}
function failNow(what: Faulty) {
  if (phone.failing.has(what)) throw new Error(`The phone refuses: ${what}`)
}

class RecorderInMemory implements Recorder {
  readonly address = `${files.documents}Audio/recording-${String(phone.recorders.length).padStart(36, '0')}.m4a`
  phase: 'ready' | 'recording' | 'broken' | 'finished' | 'released' = 'ready'
  private limitMs = Infinity
  private recordedMs = 0
  private readAt = 0

  constructor(readonly report: (report: RecorderReport) => void) {
    disk.put(this.address, '')
  }

  record = (atMostMs = Infinity) => {
    failNow('record')
    if (phone.isInCall) throw new Error('A call has the microphone')
    this.limitMs = this.recordedMs + atMostMs
    this.phase = 'recording'
    this.readAt = Date.now()
    // Sound reaches the file while it is spoken, so it is there when the app dies.
    disk.put(this.address, SAID)
  }

  read = (): RecorderReading => {
    const isRecording = this.phase === 'recording' && !phone.isInCall
    if (isRecording) this.recordedMs += Date.now() - this.readAt
    this.readAt = Date.now()
    return {
      recordedMs: this.recordedMs,
      isRecording,
      canRecord: this.phase === 'recording',
      levelDbfs: phone.levelDbfs,
    }
  }

  stop = async () => {
    this.read()
    await mayFail('stop')
    if (this.phase === 'finished' || this.phase === 'released') return
    this.phase = 'finished'
  }

  release = () => {
    if (this.phase !== 'finished') this.phase = 'released'
  }

  /** The phone ends the take: at the recorder's limit, or since somebody pressed its Stop. */
  finishByItself() {
    this.read()
    this.recordedMs = Math.min(this.recordedMs, this.limitMs)
    this.phase = 'finished'
    this.report({ type: 'finished' })
  }
}

export const recordingFormat: RecordingFormat = { contentType: 'audio/mp4', extension: '.m4a' }

export const prepareRecorder: PrepareRecorder = async (onReport) => {
  await mayFail('prepare')
  const recorder = new RecorderInMemory(onReport)
  phone.recorders.push(recorder)
  return recorder
}

export const microphone: Microphone = {
  permission: async () => phone.microphone,
  ask: async () => (phone.microphone = { granted: phone.answer, canAskAgain: false }),
}

export const audioModes: AudioModes = {
  async recording({ inBackground }) {
    await mayFail('audioMode')
    phone.audio = inBackground ? 'recording in background' : 'recording'
  },
  async playback() {
    phone.audio = 'playback'
  },
}

export async function keepScreenOn() {
  await mayFail('keepScreenOn')
  phone.isScreenKeptOn = true
}
export async function letScreenSleep() {
  phone.isScreenKeptOn = false
}

const tapListeners = new Set<(identifier: string) => void>()
/** Somebody taps a notification while the app runs. */
export function tapNotification(identifier: string) {
  phone.openedBy = identifier
  for (const tapped of [...tapListeners]) tapped(identifier)
}

let posted = 0
export const notifications: Notifications = {
  areSupported: true,
  setChannel: async () => {},
  permission: async () => phone.notifications,
  ask: async () => (phone.notifications = { granted: phone.answer, canAskAgain: false }),
  async show({ title }) {
    const identifier = `notice-${++posted}`
    phone.shown.set(identifier, title)
    return identifier
  },
  dismiss: async (identifier) => void phone.shown.delete(identifier),
  async plan(notification) {
    await mayFail('planNotification')
    phone.planned.set(notification.identifier, notification)
  },
  async cancel(identifier) {
    await mayFail('cancelNotification')
    phone.planned.delete(identifier)
  },
  plannedIds: async () => [...phone.planned.keys()],
  presentWhileOpen: () => {},
  openedBy: () => phone.openedBy,
  clearOpenedBy: () => void (phone.openedBy = null),
  onTap(tapped) {
    tapListeners.add(tapped)
    return () => tapListeners.delete(tapped)
  },
}
