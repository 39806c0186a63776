import {
  AudioModule,
  AudioQuality,
  type AudioRecorder,
  IOSOutputFormat,
  type RecordingStatus,
} from 'expo-audio'
import { Platform } from 'react-native'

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

export const prepareRecorder: PrepareRecorder = async (onReport) => {
  const native = await readyNative()
  const reports = native.addListener('recordingStatusUpdate', heard)
  let recorded = { ms: 0, running: false, at: 0 }
  let finished = false
  let released = false
  let stopping: Promise<void> | undefined

  function heard({ mediaServicesDidReset, hasError, error, isFinished }: RecordingStatus) {
    if (mediaServicesDidReset) return onReport({ type: 'media_reset' })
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
    const status = native.getStatus()
    // After a call iOS can still say that it records while its recorder stands still.
    const isRecording = status.isRecording && native.isRecording
    recorded = { ms: status.durationMillis, running: isRecording, at: Date.now() }
    return {
      recordedMs: status.durationMillis,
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
      const { isRecording, canRecord } = read()
      if (canRecord && !isRecording && native.getStatus().isRecording) native.pause()
      const limited = Platform.OS === 'android' && atMostMs !== undefined
      native.record(limited ? { forDuration: atMostMs / 1000 } : undefined)
      // iOS can refuse without a word once it is to write. The next try then makes an m4a.
      if (Platform.OS === 'ios' && !native.isRecording) writesStreams = false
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
