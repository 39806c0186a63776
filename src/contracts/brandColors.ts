/** Channels from 0 to 255. They may hold fractions until the colour is written. */
export type RgbColor = { r: number; g: number; b: number }
/** Hue in degrees, saturation and lightness from 0 to 1. */
export type HslColor = { h: number; s: number; l: number }

/** What a colour needs to stand for a brand: neither grey nor close to black or white. */
export const BRAND_LIKE = Object.freeze({
  minSaturation: 0.25,
  minChroma: 0.15,
  minLightness: 0.12,
  maxLightness: 0.92,
})

const HEX = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i

export function parseHex(text: string): RgbColor | null {
  const match = HEX.exec(text.trim())
  if (!match) return null
  const [r = 0, g = 0, b = 0] = match.slice(1).map((pair) => Number.parseInt(pair, 16))
  return { r, g, b }
}

export const toHex = ({ r, g, b }: RgbColor): string =>
  `#${[r, g, b].map((channel) => hexPair(Math.round(channel))).join('')}`

const hexPair = (channel: number) =>
  Math.min(255, Math.max(0, channel)).toString(16).padStart(2, '0')

/** Relative luminance as WCAG 2 defines it, with the threshold of the sRGB standard. */
export const relativeLuminance = ({ r, g, b }: RgbColor): number =>
  0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b)

function linear(channel: number): number {
  const value = channel / 255
  return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
}

/** From 1 for equal colours to 21 for black on white. */
export function contrastRatio(a: RgbColor, b: RgbColor): number {
  const [first, second] = [relativeLuminance(a), relativeLuminance(b)]
  return (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05)
}

export function toHsl(color: RgbColor): HslColor {
  const [r, g, b] = [color.r / 255, color.g / 255, color.b / 255]
  const max = Math.max(r, g, b)
  const min = Math.min(r, g, b)
  const l = (max + min) / 2
  if (max === min) return { h: 0, s: 0, l }
  const range = max - min
  const s = range / (l > 0.5 ? 2 - max - min : max + min)
  return { h: (60 * sixthOfCircle()) % 360, s, l }

  function sixthOfCircle() {
    if (max === r) return (g - b) / range + (g < b ? 6 : 0)
    return max === g ? (b - r) / range + 2 : (r - g) / range + 4
  }
}

export function fromHsl({ h, s, l }: HslColor): RgbColor {
  if (s === 0) return { r: l * 255, g: l * 255, b: l * 255 }
  const hue = (((h % 360) + 360) % 360) / 360
  const high = l < 0.5 ? l * (1 + s) : l + s - l * s
  const low = 2 * l - high
  const channel = (position: number) => 255 * channelAt((position + 1) % 1, low, high)
  return { r: channel(hue + 1 / 3), g: channel(hue), b: channel(hue - 1 / 3) }
}

function channelAt(position: number, low: number, high: number): number {
  if (position < 1 / 6) return low + (high - low) * 6 * position
  if (position < 1 / 2) return high
  if (position < 2 / 3) return low + (high - low) * (2 / 3 - position) * 6
  return low
}

/** The first colour moved towards the second: 0 gives the first, 1 the second. */
export function mix(first: RgbColor, second: RgbColor, weight: number): RgbColor {
  const share = Math.min(1, Math.max(0, weight))
  const between = (from: number, to: number) => from + (to - from) * share
  return {
    r: between(first.r, second.r),
    g: between(first.g, second.g),
    b: between(first.b, second.b),
  }
}

export function isBrandLike(color: RgbColor): boolean {
  const { s, l } = toHsl(color)
  const channels = [color.r, color.g, color.b]
  const chroma = (Math.max(...channels) - Math.min(...channels)) / 255
  return (
    s >= BRAND_LIKE.minSaturation &&
    chroma >= BRAND_LIKE.minChroma &&
    l >= BRAND_LIKE.minLightness &&
    l <= BRAND_LIKE.maxLightness
  )
}

export const rgbDistance = (a: RgbColor, b: RgbColor): number =>
  Math.hypot(a.r - b.r, a.g - b.g, a.b - b.b)
