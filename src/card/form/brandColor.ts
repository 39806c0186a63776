import { type RgbColor, contrastRatio, parseHex } from '@/contracts/brandColors'
import { palette } from '@/ui/theme/tokens'

export const BRAND_COLOR_PATTERN = /^#[0-9a-f]{6}$/i
/** The product's own colour, which a card without a brand colour uses. */
export const ORVO_BRAND_COLOR: string = palette.orvo

const WHITE = '#ffffff'
const DARK = '#101623'

/** A typed colour code as "#rrggbb" in lower case. */
export function brandColorFromBox(text: string): string | null {
  const typed = text.trim()
  const color = typed.startsWith('#') ? typed : `#${typed}`
  return BRAND_COLOR_PATTERN.test(color) ? color.toLowerCase() : null
}

/** The text colour that reads best on a brand colour. */
export function textOnBrand(brandColor: string): string {
  const background = rgb(brandColor)
  const contrastOf = (text: string) => contrastRatio(rgb(text), background)
  return contrastOf(DARK) <= contrastOf(WHITE) ? WHITE : DARK
}

const rgb = (color: string): RgbColor => parseHex(color) ?? { r: 0, g: 0, b: 0 }

/** The host of a web address as people say it, without "www.". */
export function websiteHost(address: string): string {
  const host = /^https?:\/\/([^/?#:\s]*)/i.exec(address)?.[1]?.toLowerCase() ?? address
  return host.replace(/^www\./, '')
}

/** The address if a website can be read there, else null. */
export const readableWebsite = (text: string): string | null =>
  /^https?:\/\/[^\s/?#.]+(?:\.[^\s/?#.]+)+(?:[/?#]\S*)?$/i.test(text) ? text : null

/** Null while the logo is being looked at. */
export type LogoColors = readonly string[] | null
export type WebsiteColors = { host: string; colors: readonly string[] }

/** Where the suggested colours come from, or what would bring some. */
export function suggestionNote(
  logoColors: LogoColors,
  hasLogo: boolean,
  website: WebsiteColors | null,
): string {
  if (logoColors === null) return 'Reading the colours in your logo…'
  const sources = [
    logoColors.length > 0 && 'your logo',
    website && website.colors.length > 0 && website.host,
  ].filter(Boolean)
  if (sources.length > 0) {
    return `From ${sources.join(' and ')}. Tap one, or type your own colour code.`
  }
  if (!website) {
    return hasLogo
      ? 'Your logo has no strong colour to suggest. Type your colour code, like #2469d9.'
      : 'Add a logo or your website for suggestions, or type your colour code, like #2469d9.'
  }
  return hasLogo
    ? `Your logo and ${website.host} have no strong colour to suggest. Type your colour code, like #2469d9.`
    : `${website.host} has no strong colour to suggest. Type your colour code, like #2469d9.`
}
