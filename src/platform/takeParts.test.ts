import { joinTake } from './takeParts'

const mockFiles = new Map<string, Buffer>()
jest.mock('expo-file-system', () => ({
  FileMode: {},
  File: class {
    constructor(readonly address: string) {}
    get exists() {
      return mockFiles.has(this.address)
    }
    open() {
      const { address } = this
      return {
        offset: 0,
        get size() {
          return mockFiles.get(address)!.length
        },
        readBytes(length: number) {
          return mockFiles.get(address)!.subarray(this.offset, this.offset + length)
        },
        writeBytes(bytes: Uint8Array) {
          const old = mockFiles.get(address)!
          const parts = [old.subarray(0, this.offset), bytes, old.subarray(this.offset + bytes.length)]
          mockFiles.set(address, Buffer.concat(parts))
        },
        close() {},
      }
    },
  },
}))

const FRAME = [0xff, 0xf1, 0x50, 0x40, 0x05, 0xff, 0xfc, ...Array<number>(40).fill(7)]
const STREAM = Buffer.from([...FRAME, ...FRAME])

test.each([
  ['file:///app/Documents/ExpoAudio/recording-1.aac', true],
  ['file:///data/files/Audio/recording-1.aac', true],
  ['file:///cache/DocumentPicker/recording-1.aac', false],
])('the stream at %s becomes an m4a: %s', async (address, becomesM4a) => {
  mockFiles.set(address, STREAM)
  await joinTake(address)
  expect(mockFiles.get(address)!.includes('ftypM4A ')).toBe(becomesM4a)
  await joinTake(`${address}.gone`)
})
