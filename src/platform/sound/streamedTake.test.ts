import { finishStreamedTake, type OpenTake } from './streamedTake'

const SPOKEN = Array.from({ length: 40 }, (_, index) => `${index} `.repeat(20 + index))

/** One frame as phones write it: its header, which tells its length, and its sound. */
function frame(sound: string): number[] {
  const size = sound.length + 7
  const header = [0xff, 0xf1, 0x50, 0x40 | (size >> 11), (size >> 3) & 255, ((size & 7) << 5) | 31]
  return [...header, 0xfc, ...Buffer.from(sound)]
}

function takeOf(content: number[]) {
  let bytes = Uint8Array.from(content)
  const open = (): OpenTake => ({
    size: bytes.length,
    read: (at, length) => bytes.slice(at, at + length),
    write(at, written) {
      const grown = new Uint8Array(Math.max(bytes.length, at + written.length))
      grown.set(bytes)
      grown.set(written, at)
      bytes = grown
    },
  })
  return { open, bytes: () => Buffer.from(bytes) }
}

/** What a player finds: each stretch of sound that the table of contents names. */
function heardIn(file: Buffer): string[] {
  expect(file.toString('latin1', 4, 12)).toBe('ftypM4A ')
  const soundAt = file.readUInt32BE(0)
  const contentsAt = soundAt + file.readUInt32BE(soundAt)
  expect(file.toString('latin1', contentsAt + 4, contentsAt + 8)).toBe('moov')
  expect(contentsAt + file.readUInt32BE(contentsAt)).toBe(file.length)
  const numbersIn = (name: string, before: number) => {
    const at = file.indexOf(name, contentsAt) + before
    const count = file.readUInt32BE(at)
    return Array.from({ length: count }, (_, index) => file.readUInt32BE(at + 4 + index * 4))
  }
  const sizes = numbersIn('stsz', 12)
  return numbersIn('stco', 8).map((start, index) =>
    file.toString('latin1', start, start + sizes[index]!),
  )
}

const whole = SPOKEN.flatMap(frame)

test.each([
  ['was stopped', whole, SPOKEN],
  ['was cut off within a word', whole.slice(0, -5), SPOKEN.slice(0, -1)],
  ['lost its last moment as the phone went dark', [...whole, 0, 0, 0, 0, 0, 0, 0, 0, 0], SPOKEN],
])('all that was said can be heard in a take that %s', (_how, content, said) => {
  const take = takeOf(content)
  finishStreamedTake(take.open())
  // The first moment gives way to the opening of the file.
  expect(heardIn(take.bytes())).toEqual(said.slice(1))

  const finished = take.bytes()
  finishStreamedTake(take.open())
  expect(take.bytes()).toEqual(finished)
})

test('a take whose finishing was cut off is finished later', () => {
  const take = takeOf(whole)
  const full = take.open()
  const dies = (at: number, bytes: Uint8Array) => {
    full.write(at, bytes.slice(0, bytes.length / 2))
    throw new Error('ENOSPC')
  }
  expect(() => finishStreamedTake({ ...full, write: dies })).toThrow('ENOSPC')
  finishStreamedTake(take.open())
  expect(heardIn(take.bytes())).toEqual(SPOKEN.slice(1))
})

test.each([[[]], [[...Buffer.from('any other file, and a rather long one')]]])(
  'what is no such take stays as it is',
  (content) => {
    const take = takeOf(content)
    finishStreamedTake(take.open())
    expect([...take.bytes()]).toEqual(content)
  },
)
