import {
  contrastRatio,
  fromHsl,
  isBrandLike,
  mix,
  parseHex,
  relativeLuminance,
  toHex,
  toHsl,
} from './brandColors'
import { sha256Hex } from './sha256'

const WHITE = { r: 255, g: 255, b: 255 }
const BLACK = { r: 0, g: 0, b: 0 }

test('colours are read and written as six digits', () => {
  expect(parseHex(' #Ff8000 ')).toEqual({ r: 255, g: 128, b: 0 })
  expect(['#fff', 'ffffff', '#gggggg'].map(parseHex)).toEqual([null, null, null])
  expect(toHex({ r: 255.5, g: -3, b: 12.5 })).toBe('#ff000d')
})

test('contrast runs from 1 to 21, whichever colour comes first', () => {
  expect(contrastRatio(BLACK, WHITE)).toBeCloseTo(21)
  expect(contrastRatio(WHITE, BLACK)).toBeCloseTo(21)
  expect(contrastRatio(WHITE, WHITE)).toBe(1)
  expect(relativeLuminance({ r: 128, g: 128, b: 128 })).toBeCloseTo(0.21586, 5)
})

test.each(['#c82828', '#28c828', '#2828c8', '#c828a0', '#102030', '#f0e0a0', '#808080'])(
  '%s survives the way through hue, saturation and lightness',
  (hex) => {
    expect(toHex(fromHsl(toHsl(parseHex(hex) ?? BLACK)))).toBe(hex)
  },
)

test('hues wrap around, mixing stays between the two colours', () => {
  expect(toHsl({ r: 0, g: 0, b: 255 })).toEqual({ h: 240, s: 1, l: 0.5 })
  expect(toHex(fromHsl({ h: -120, s: 1, l: 0.5 }))).toBe('#0000ff')
  expect([mix(BLACK, WHITE, 2), mix(BLACK, WHITE, -1)]).toEqual([WHITE, BLACK])
})

test.each([
  ['a strong red', { r: 200, g: 40, b: 40 }, true],
  ['white', WHITE, false],
  ['too little colour', { r: 60, g: 30, b: 30 }, false],
  ['too light', { r: 240, g: 240, b: 250 }, false],
  ['too dark', { r: 10, g: 10, b: 40 }, false],
])('%s can stand for a brand: %s', (_name, color, expected) => {
  expect(isBrandLike(color)).toBe(expected)
})

test('digests are those of the UTF-8 text', () => {
  expect(sha256Hex('')).toBe('e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855')
  expect(sha256Hex('abc')).toBe('ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad')
  expect(sha256Hex('\uD800')).toBe(sha256Hex('\uFFFD'))
})
