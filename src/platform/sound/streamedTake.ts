// Phones record a stream of AAC frames that each tell their own length, so that a take can be heard
// whatever has ended it: an m4a gets its table of contents only at its end, and without one it is noise.
// That table is added here, in place: the frames stay where they are, whatever the length of the take.

export type OpenTake = {
  size: number
  read(at: number, length: number): Uint8Array
  write(at: number, bytes: Uint8Array): void
}

const BLOCK_BYTES = 1_048_576
const FRAME_HEADER_BYTES = 7
const SAMPLES_IN_FRAME = 1024
const SAMPLE_RATES = [
  96_000, 88_200, 64_000, 48_000, 44_100, 32_000, 24_000, 22_050, 16_000, 12_000, 11_025, 8000,
]

type Format = { profile: number; rateIndex: number; channels: number }
/** Where the sound of each frame begins, and its length. */
type Frames = { starts: number[]; sizes: number[]; format: Format }

/**
 * Makes an m4a of a stream of frames. Any other file stays as it is, an m4a too. It never waits, though
 * hours of sound take a moment: Android holds up the timers of an app that is not on screen.
 */
export function finishStreamedTake(take: OpenTake): void {
  const frames = findFrames(take)
  if (!frames) return
  const contentsAt = take.size
  take.write(contentsAt, tableOfContents(frames))
  // These few bytes make it an m4a. Until they are written it is still the stream, and can be finished again.
  take.write(0, opening(contentsAt))
}

function findFrames(take: OpenTake): Frames | null {
  const starts: number[] = []
  const sizes: number[] = []
  let format: Format | null = null
  let block = take.read(0, BLOCK_BYTES)
  let blockAt = 0
  for (let at = 0; at + FRAME_HEADER_BYTES <= take.size;) {
    if (at + FRAME_HEADER_BYTES > blockAt + block.length) {
      block = take.read(at, BLOCK_BYTES)
      blockAt = at
    }
    const byte = (index: number) => block[at - blockAt + index] ?? 0
    const hasChecksum = (byte(1) & 1) === 0
    const headerBytes = FRAME_HEADER_BYTES + (hasChecksum ? 2 : 0)
    const frameBytes = ((byte(3) & 3) << 11) | (byte(4) << 3) | (byte(5) >> 5)
    const isFrame = byte(0) === 0xff && (byte(1) & 0xf6) === 0xf0 && frameBytes > headerBytes
    // The last one may have been cut off.
    if (!isFrame || at + frameBytes > take.size) break
    format ??= {
      profile: byte(2) >> 6,
      rateIndex: (byte(2) >> 2) & 15,
      channels: ((byte(2) & 1) << 2) | (byte(3) >> 6),
    }
    // The opening takes the place of the first moment, in which encoders are still silent.
    if (at + headerBytes >= OPENING_BYTES) {
      starts.push(at + headerBytes)
      sizes.push(frameBytes - headerBytes)
    }
    at += frameBytes
  }
  return format && starts.length > 0 ? { starts, sizes, format } : null
}

// An m4a is made of boxes: a length, a name of four letters, and what is in it.

function box(name: string, ...content: (Uint8Array | number[])[]): Uint8Array {
  const size = content.reduce((sum, { length }) => sum + length, 8)
  const bytes = new Uint8Array(size)
  bytes.set([...uint32(size), ...letters(name)])
  let at = 8
  for (const part of content) {
    bytes.set(part, at)
    at += part.length
  }
  return bytes
}

const letters = (text: string) => [...text].map((letter) => letter.charCodeAt(0))
const uint16 = (value: number) => [value >>> 8, value & 255]
const uint32 = (value: number) => [...uint16(value >>> 16), ...uint16(value & 0xffff)]
const zeros = (count: number) => Array<number>(count).fill(0)
const ONE = uint32(0x10000)
const UPRIGHT = [...ONE, ...zeros(12), ...ONE, ...zeros(12), ...uint32(0x40000000)]

function table(values: readonly number[]): Uint8Array {
  const view = new DataView(new ArrayBuffer(values.length * 4))
  values.forEach((value, index) => view.setUint32(index * 4, value))
  return new Uint8Array(view.buffer)
}

const FILE_TYPE = box('ftyp', letters('M4A '), zeros(4), letters('M4A isom'))
const OPENING_BYTES = FILE_TYPE.length + 8

/** The file's type, and the beginning of the box that holds all sound. */
const opening = (contentsAt: number) =>
  new Uint8Array([...FILE_TYPE, ...uint32(contentsAt - FILE_TYPE.length), ...letters('mdat')])

function tableOfContents({ starts, sizes, format }: Frames): Uint8Array {
  const rate = SAMPLE_RATES[format.rateIndex] ?? 44_100
  const count = uint32(sizes.length)
  const length = uint32(sizes.length * SAMPLES_IN_FRAME)
  const times = [...zeros(12), ...uint32(rate), ...length]
  return box(
    'moov',
    box('mvhd', times, ONE, [1, 0], zeros(10), UPRIGHT, zeros(24), uint32(2)),
    box(
      'trak',
      box(
        'tkhd',
        uint32(7),
        zeros(8),
        uint32(1),
        zeros(4),
        length,
        zeros(12),
        [1, 0, 0, 0],
        UPRIGHT,
        zeros(8),
      ),
      box(
        'mdia',
        box('mdhd', times, uint16(0x55c4), zeros(2)),
        box('hdlr', zeros(8), letters('soun'), zeros(13)),
        box(
          'minf',
          box('smhd', zeros(8)),
          box('dinf', box('dref', zeros(4), uint32(1), box('url ', uint32(1)))),
          box(
            'stbl',
            box('stsd', zeros(4), uint32(1), soundFormat(format, rate)),
            box('stts', zeros(4), uint32(1), count, uint32(SAMPLES_IN_FRAME)),
            // Each frame is a chunk of its own, which steps over the header of the next.
            box('stsc', zeros(4), uint32(1), uint32(1), uint32(1), uint32(1)),
            box('stsz', zeros(8), count, table(sizes)),
            box('stco', zeros(4), count, table(starts)),
          ),
        ),
      ),
    ),
  )
}

function soundFormat({ profile, rateIndex, channels }: Format, rate: number): Uint8Array {
  const config = uint16(((profile + 1) << 11) | (rateIndex << 7) | (channels << 3))
  const decoder = [0x40, 0x15, ...zeros(11), 5, config.length, ...config]
  const stream = [...zeros(3), 4, decoder.length, ...decoder, 6, 1, 2]
  return box(
    'mp4a',
    [...zeros(6), ...uint16(1), ...zeros(8), ...uint16(channels), ...uint16(16), ...zeros(4)],
    [...uint16(rate), 0, 0],
    box('esds', zeros(4), [3, stream.length, ...stream]),
  )
}
