import { joinTake } from './takeParts'

const mockFiles = new Map<string, number[]>()
jest.mock('expo-file-system', () => ({
  FileMode: {},
  File: class {
    address: string
    constructor(address: string) {
      this.address = address
    }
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
          return Uint8Array.from(mockFiles.get(address)!.slice(this.offset, this.offset + length))
        },
        writeBytes(bytes: Uint8Array) {
          mockFiles.get(address)!.splice(this.offset, bytes.length, ...bytes)
        },
        close() {},
      }
    }
  },
}))

const FRAME = [0xff, 0xf1, 0x50, 0x40, 0x05, 0xff, 0xfc, ...Array<number>(40).fill(7)]

test.each([
  ['file:///app/Documents/ExpoAudio/recording-1.aac', true],
  ['file:///data/files/Audio/recording-1.aac', true],
  ['file:///cache/DocumentPicker/recording-1.aac', false],
])('the stream at %s becomes an m4a: %s', async (address, becomesM4a) => {
  mockFiles.set(address, [...FRAME, ...FRAME])
  await joinTake(address)
  expect(Buffer.from(mockFiles.get(address)!).includes('ftypM4A ')).toBe(becomesM4a)
  await joinTake(`${address}.gone`)
})
