import { files } from '@/platform/storage/files'

export const MOCK_AUDIO_MAX_SECONDS = 3600
const UNKNOWN_LENGTH_SECONDS = 240

const SAMPLES_PER_SECOND = 4000
const HEADER_BYTES = 44
const STEP_SECONDS = 10
const STEPS = 6
const TICK_SECONDS = 0.03

/** How long the sample audio of a recording plays. */
export const mockAudioSeconds = (seconds: number | null | undefined): number =>
  seconds == null || !Number.isFinite(seconds) || seconds <= 0
    ? UNKNOWN_LENGTH_SECONDS
    : Math.min(MOCK_AUDIO_MAX_SECONDS, Math.ceil(seconds))

/**
 * A WAV file in which one can hear where one is: a tick marks each second, and the pitch rises every
 * ten seconds and starts again each minute.
 */
export function sampleWav(seconds: number): Uint8Array {
  const sampleCount = Math.round(seconds * SAMPLES_PER_SECOND)
  const wav = new Uint8Array(HEADER_BYTES + sampleCount)
  writeHeader(new DataView(wav.buffer), sampleCount)
  // Every second of a pitch sounds the same. Working out each sample of an hour would freeze the app.
  const secondOfStep = Array.from({ length: STEPS }, (_, step) => oneSecond(step))
  for (let second = 0; second * SAMPLES_PER_SECOND < sampleCount; second++) {
    const start = second * SAMPLES_PER_SECOND
    const block = secondOfStep[Math.floor(second / STEP_SECONDS) % STEPS]
    if (block) wav.set(block.subarray(0, sampleCount - start), HEADER_BYTES + start)
  }
  return wav
}

const oneSecond = (step: number) =>
  Uint8Array.from({ length: SAMPLES_PER_SECOND }, (_, sample) => {
    const time = sample / SAMPLES_PER_SECOND
    const wave = (hertz: number) => Math.sin(2 * Math.PI * hertz * time)
    const tone = 0.05 * wave(220 + 40 * step)
    const tick = time < TICK_SECONDS ? 0.25 * wave(880) * (1 - time / TICK_SECONDS) : 0
    return Math.round(128 + 127 * (tone + tick))
  })

function writeHeader(view: DataView, sampleCount: number) {
  const letters = (offset: number, text: string) =>
    [...text].forEach((letter, index) => view.setUint8(offset + index, letter.charCodeAt(0)))
  letters(0, 'RIFF')
  view.setUint32(4, 36 + sampleCount, true)
  letters(8, 'WAVE')
  letters(12, 'fmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true) // uncompressed
  view.setUint16(22, 1, true) // mono
  view.setUint32(24, SAMPLES_PER_SECOND, true)
  view.setUint32(28, SAMPLES_PER_SECOND, true)
  view.setUint16(32, 1, true) // bytes for each sample
  view.setUint16(34, 8, true) // bits for each sample
  letters(36, 'data')
  view.setUint32(40, sampleCount, true)
}

// One playable address for each length: a player may still hold it, so none is ever released.
const playable = new Map<number, Promise<string>>()

/** The address of sample audio that plays as long as a recording. */
export async function mockSampleAudio(seconds: number | null | undefined): Promise<string> {
  const length = mockAudioSeconds(seconds)
  const file = `${files.cache}mock-playback-${length}.wav`
  const known = playable.get(length)
  if (known) {
    const address = await known
    // The system may have emptied the cache since.
    if ((await files.stat(file)).exists) return address
  }

  const address = makeAudioFile(file, length)
  playable.set(length, address)
  address.catch(() => playable.delete(length))
  return address
}

async function makeAudioFile(file: string, seconds: number): Promise<string> {
  if (!(await files.stat(file)).exists) {
    // Written aside and moved, so that nobody ever plays half a file.
    const unfinished = `${file}.${Date.now().toString(36)}.part`
    await files.writeBytes(unfinished, sampleWav(seconds))
    await files.move(unfinished, file)
  }
  return (await files.playableAddress(file)).address
}

/** Keeps a copy of each uploaded recording, as storage would. */
export async function keepInMockStorage(fileAddress: string, recordingId: string): Promise<void> {
  const folder = `${files.documents}mock-uploads/`
  const extension = /\.[^./]+$/.exec(fileAddress)?.[0] ?? ''
  const kept = `${folder}${recordingId}${extension}`
  await files.makeFolder(folder)
  await files.remove(kept)
  await files.copy(fileAddress, kept)
}
