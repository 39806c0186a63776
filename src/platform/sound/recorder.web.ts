import { files } from '../storage/files.web'
import { microphoneFailure } from './audioMode.web'
import type { PrepareRecorder, RecorderReport, RecordingFormat } from './recorder.types'
import { writeTakePart } from './takeParts.web'

/** A reload in the middle of a conversation costs no more than this. */
const PART_MS = 2000

const canWrite = (type: string) =>
  typeof MediaRecorder !== 'undefined' && MediaRecorder.isTypeSupported(type)

// Safari long knew only MP4.
export const recordingFormat: RecordingFormat =
  canWrite('audio/webm') || !canWrite('audio/mp4')
    ? { contentType: 'audio/webm', extension: '.webm' }
    : { contentType: 'audio/mp4', extension: '.m4a' }

export const prepareRecorder: PrepareRecorder = async (onReport) => {
  const stream = await openMicrophone()
  const [microphone] = stream.getAudioTracks()
  const media = new MediaRecorder(stream, {
    mimeType: recordingFormat.contentType,
    audioBitsPerSecond: 64_000,
  })
  const address = `${files.documents}Audio/recording-${crypto.randomUUID()}${recordingFormat.extension}`
  const parts = keepParts(address)
  const meter = openMeter(stream)
  const clock = stopwatch()
  const ended = new Promise<void>((resolve) => media.addEventListener('stop', () => resolve()))
  let began = false
  let asked = false

  const report = (next: RecorderReport) => {
    if (!asked) onReport(next)
  }
  media.addEventListener('dataavailable', ({ data }) => parts.add(data))
  media.addEventListener('stop', () => {
    clock.stop()
    report({ type: 'failed', detail: 'The microphone went away' })
  })

  function release() {
    asked = true
    if (media.state !== 'inactive') media.stop()
    clock.stop()
    for (const track of stream.getTracks()) track.stop()
    meter.close()
  }

  return {
    address,
    record() {
      if (began && microphone?.muted) throw new Error('The system still holds the microphone')
      if (!began) media.start(PART_MS)
      began = true
      clock.start()
    },
    read: () => ({
      recordedMs: clock.ms(),
      // Muted by the system, during a call for example.
      isRecording: media.state === 'recording' && !microphone?.muted,
      canRecord: media.state !== 'inactive',
      levelDbfs: meter.dbfs(),
    }),
    async stop() {
      release()
      if (began) await ended
      await parts.allKept()
    },
    release,
  }
}

async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({
      // Cancelling echoes would also remove the other side of a call that plays on the speakers.
      audio: { channelCount: 1, echoCancellation: false },
    })
  } catch (error) {
    throw microphoneFailure(error)
  }
}

/** Writes the parts in their order. What the browser refuses now, for want of space, is tried again. */
function keepParts(address: string) {
  const waiting: Blob[] = []
  let kept = 0
  let writing: Promise<void> | undefined

  async function write() {
    for (let part = waiting[0]; part; part = waiting[0]) {
      await writeTakePart(address, kept, part)
      waiting.shift()
      kept += 1
    }
  }
  const allKept = () =>
    (writing ??= write().finally(() => {
      writing = undefined
    }))

  return {
    add(part: Blob) {
      if (part.size === 0) return
      waiting.push(part)
      allKept().catch(() => {
        // The part stays in line, and whoever stops the take is told if it still cannot be kept.
      })
    },
    async allKept() {
      await writing?.catch(() => {})
      await allKept()
    },
  }
}

function openMeter(stream: MediaStream) {
  const context = new AudioContext()
  const analyser = context.createAnalyser()
  analyser.fftSize = 2048
  context.createMediaStreamSource(stream).connect(analyser)
  const samples = new Float32Array(analyser.fftSize)
  void context.resume()
  return {
    /** null while the browser holds the meter back: that is not silence. */
    dbfs() {
      if (context.state !== 'running') return null
      analyser.getFloatTimeDomainData(samples)
      const meanSquare = samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length
      return meanSquare === 0 ? -160 : 10 * Math.log10(meanSquare)
    },
    close: () => void (context.state !== 'closed' && context.close()),
  }
}

function stopwatch() {
  let before = 0
  let since: number | null = null
  const ms = () => before + (since === null ? 0 : performance.now() - since)
  return {
    ms,
    start() {
      since ??= performance.now()
    },
    stop() {
      before = ms()
      since = null
    },
  }
}
