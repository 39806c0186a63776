import {
  AudioModule,
  AudioQuality,
  type AudioRecorder,
  IOSOutputFormat,
  type RecordingStatus,
} from 'expo-audio'
import { Platform } from 'react-native'

import { filesNow } from '../storage/filesNow'
import type { PrepareRecorder, Recorder, RecordingFormat } from './recorder.types'

export const recordingFormat: RecordingFormat = { contentType: 'audio/mp4', extension: '.m4a' }

// Speech needs no more, and six hours of it still get through on a slow line.
const SETTINGS = {
  directory: 'document' as const,
  isMeteringEnabled: true,
  sampleRate: 44_100,
  numberOfChannels: 1,
  bitRate: 64_000,
}

const systemSettings = (isStream: boolean) => {
  const extension = isStream ? '.aac' : recordingFormat.extension
  return Platform.OS === 'ios'
    ? {
        ...SETTINGS,
        extension,
        outputFormat: IOSOutputFormat.MPEG4AAC,
        audioQuality: AudioQuality.HIGH,
        linearPCMBitDepth: 16,
        linearPCMIsBigEndian: false,
        linearPCMIsFloat: false,
      }
    : {
        ...SETTINGS,
        extension,
        outputFormat: isStream ? ('aac_adts' as const) : ('mpeg4' as const),
        audioEncoder: 'aac' as const,
      }
}

/**
 * Nothing that ends a stream makes it unreadable, as it does an m4a; `joinTake` makes an m4a of it
 * afterwards. Should a system write no streams, an m4a is still better than no recording.
 */
let writesStreams = true

async function readyNative(isStream = writesStreams): Promise<AudioRecorder> {
  let native: AudioRecorder | undefined
  try {
    native = new AudioModule.AudioRecorder(systemSettings(isStream))
    await native.prepareToRecordAsync()
    return native
  } catch (error) {
    native?.release()
    if (isStream) return readyNative(false)
    throw error
  }
}

const GROWTH_CHECK_MS = 5000
const CHECKS_WITHOUT_GROWTH = 6

/**
 * A full disk ends the sound, and Android says nothing of it. Counts checks and not time, since a sleeping
 * app makes none. (iOS reports such an end, and writes in steps too large to be watched.)
 */
function watchGrowth(file: string | null) {
  let checkedAt = 0
  let size = -1
  let withoutGrowth = 0
  return {
    hasEnded(): boolean {
      if (Platform.OS !== 'android' || !file || Date.now() - checkedAt < GROWTH_CHECK_MS)
        return false
      checkedAt = Date.now()
      const before = size
      size = sizeOf(file) ?? size
      withoutGrowth = size === before && size >= 0 ? withoutGrowth + 1 : 0
      return withoutGrowth >= CHECKS_WITHOUT_GROWTH
    },
  }
}

function sizeOf(file: string): number | null {
  try {
    return filesNow.stat(file).sizeInBytes
  } catch {
    // A size that cannot be read says nothing about the sound.
    return null
  }
}

export const prepareRecorder: PrepareRecorder = async (onReport) => {
  const native = await readyNative()
  const reports = native.addListener('recordingStatusUpdate', heard)
  let recorded = { ms: 0, running: false, at: 0 }
  /** What the module has counted while iOS had stopped its recorder. */
  let miscountedMs = 0
  let hasBegun = false
  const growth = watchGrowth(native.uri)
  /** Where the file was found to grow no more. */
  let soundEndsAtMs = Infinity
  let finished = false
  let released = false
  let stopping: Promise<void> | undefined

  function heard({ mediaServicesDidReset, hasError, error, isFinished }: RecordingStatus) {
    if (mediaServicesDidReset) {
      // The module has a new recorder ready, which would begin another file behind the app's back.
      finish()
      release()
      return onReport({ type: 'media_reset' })
    }
    if (hasError) return onReport({ type: 'failed', detail: error })
    if (!isFinished) return
    finish()
    onReport({ type: 'finished' })
  }

  // The system forgets the length as soon as it ends a take, and the last reading may be hours old.
  function finish() {
    if (finished) return
    finished = true
    recorded = { ms: lengthNow(), running: false, at: 0 }
  }
  const lengthNow = () => recorded.ms + (recorded.running ? Date.now() - recorded.at : 0)

  const read: Recorder['read'] = () => {
    if (finished) {
      return { recordedMs: recorded.ms, isRecording: false, canRecord: false, levelDbfs: null }
    }
    let status = native.getStatus()
    if (status.isRecording && !native.isRecording) {
      // A call stops the recorder of an iPhone. The module does not notice: it counts on, and only a take
      // that it knows to be paused goes on after the call.
      native.pause()
      status = native.getStatus()
      miscountedMs = status.durationMillis - recorded.ms
    }
    const { isRecording } = status
    const ms = Math.min(status.durationMillis - miscountedMs, soundEndsAtMs)
    recorded = { ms, running: isRecording && soundEndsAtMs === Infinity, at: Date.now() }
    if (recorded.running && growth.hasEnded()) {
      soundEndsAtMs = ms
      onReport({ type: 'failed', detail: 'The file stopped growing' })
    }
    return {
      recordedMs: recorded.ms,
      isRecording,
      canRecord: status.canRecord,
      levelDbfs: status.metering ?? null,
    }
  }

  function release() {
    if (released) return
    released = true
    reports.remove()
    native.release()
  }

  async function stop() {
    if (finished) return release()
    recorded = { ms: lengthNow(), running: false, at: 0 }
    // Android answers with the file's address, and without one when it could not finish the file.
    const outcome = (await native.stop()) as { url?: string } | undefined | void
    finish()
    if (Platform.OS === 'android' && !outcome?.url) {
      throw new Error('The recorder could not finish its file')
    }
    release()
  }

  return {
    address: native.uri,
    record(atMostMs) {
      read()
      const limited = Platform.OS === 'android' && atMostMs !== undefined
      native.record(limited ? { forDuration: atMostMs / 1000 } : undefined)
      if (!native.isRecording) {
        read()
        // iOS can refuse a stream without a word once it is to write. The next take is then an m4a.
        if (!hasBegun) writesStreams = false
        throw new Error('The system did not let the recorder begin')
      }
      hasBegun = true
      recorded = { ...recorded, running: true, at: Date.now() }
    },
    read,
    stop: () =>
      (stopping ??= stop().finally(() => {
        stopping = undefined
      })),
    release,
  }
}
