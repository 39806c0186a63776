/** Every colour, size and duration of the app. Only the colour set depends on the scheme in force. */

export const palette = {
  kestuBlue: '#4285f4',
  kestuBlueDark: '#2469d9',
  ink: '#18181b',
  inkSoft: '#3f3f46',
  muted: '#66666e',
  white: '#ffffff',
  emerald: '#13a477',
  emeraldDark: '#087653',
  emeraldLight: '#5fd4b8',
  amber: '#d68a12',
  coral: '#e35d4f',
  orvo: '#6e1a2c',
  orvoSoft: '#f7ecee',
} as const

// Messages handed to another app keep that app's colours, whatever the scheme.
const handOff = {
  mail: '#0071E3',
  onMail: palette.white,
  whatsapp: '#228647',
  onWhatsapp: palette.white,
  whatsappTile: '#25D366',
}

const light = {
  canvas: palette.white as string,
  chrome: '#f7f7f6',
  surface: palette.white as string,
  raised: palette.white as string,
  panel: '#f4f4f3',
  hover: '#f1f1f0',
  selected: '#ebebea',
  ink: palette.ink as string,
  inkSoft: palette.inkSoft as string,
  muted: palette.muted as string,
  line: '#e8e8e6',
  border: '#d9d9d6',
  shadow: '0 0 0 1px rgba(20, 20, 24, 0.06), 0 12px 32px -8px rgba(20, 20, 24, 0.18)',
  scrim: 'rgba(16, 16, 20, 0.32)',
  focus: palette.orvo as string,
  orvo: palette.orvo as string,
  orvoSoft: palette.orvoSoft as string,
  onOrvo: palette.white as string,
  brand: palette.kestuBlue as string,
  brandText: palette.kestuBlueDark as string,
  brandSoft: '#eef3fd',
  onBrand: palette.white as string,
  ...(handOff as Record<keyof typeof handOff, string>),
  ok: palette.emerald as string,
  okSoft: '#e8f4f0',
  okText: palette.emeraldDark as string,
  warn: palette.amber as string,
  warnSoft: '#fbf1df',
  warnText: '#8f5509',
  bad: palette.coral as string,
  badSoft: '#fcecea',
  badText: '#b23b2f',
  recording: palette.coral as string,
}

export type ColorSet = typeof light
export type ColorKey = keyof ColorSet

const dark: ColorSet = {
  canvas: '#19191b',
  chrome: '#141416',
  surface: '#1f1f22',
  raised: '#252528',
  panel: '#222225',
  hover: '#28282c',
  selected: '#2e2e33',
  ink: '#ededef',
  inkSoft: '#c8c8cd',
  muted: '#9d9da5',
  line: '#2c2c30',
  border: '#3b3b41',
  shadow: '0 0 0 1px rgba(255, 255, 255, 0.07), 0 16px 40px -8px rgba(0, 0, 0, 0.6)',
  scrim: 'rgba(0, 0, 0, 0.5)',
  focus: '#e2899c',
  orvo: '#e2899c',
  orvoSoft: '#3a1f27',
  onOrvo: '#19191b',
  brand: palette.kestuBlue,
  brandText: '#8ab4ff',
  brandSoft: '#1d2433',
  onBrand: palette.white,
  ...handOff,
  ok: palette.emerald,
  okSoft: '#16271f',
  okText: palette.emeraldLight,
  warn: palette.amber,
  warnSoft: '#2d2514',
  warnText: '#f0b45a',
  bad: palette.coral,
  badSoft: '#341c1b',
  badText: '#ff8f84',
  recording: palette.coral,
}

export type Scheme = 'light' | 'dark'
export type AppearancePreference = Scheme | 'system'
export const colors: Record<Scheme, ColorSet> = { light, dark }

export type AvatarTint = { background: string; foreground: string }

export const avatarTints: Record<Scheme, readonly AvatarTint[]> = {
  light: [
    { background: '#e6edf7', foreground: '#2c4a74' },
    { background: '#e4f0e8', foreground: '#2a5b3d' },
    { background: '#f6ecd6', foreground: '#6e4d0c' },
    { background: '#ece6f4', foreground: '#503a78' },
    { background: '#dff0f0', foreground: '#1f5a5c' },
    { background: '#f1e6df', foreground: '#704428' },
  ],
  dark: [
    { background: '#25272c', foreground: '#a9c4ee' },
    { background: '#232a26', foreground: '#9fd4b1' },
    { background: '#2d2922', foreground: '#e6c27a' },
    { background: '#29262f', foreground: '#c6b3ec' },
    { background: '#222b2b', foreground: '#8fd3d3' },
    { background: '#2d2724', foreground: '#e0b394' },
  ],
}

export const spacing = { xxs: 2, xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32, xxxl: 48 } as const
export const radius = { sm: 6, md: 8, lg: 12, xl: 16, pill: 999 } as const

export type TypeStyle = {
  fontSize: number
  lineHeight: number
  fontWeight: '400' | '500' | '600'
  letterSpacing?: number
  fontVariant?: 'tabular-nums'[]
}
export type TextVariant =
  | 'display'
  | 'title'
  | 'heading'
  | 'section'
  | 'lead'
  | 'body'
  | 'bodyStrong'
  | 'small'
  | 'smallStrong'
  | 'label'
  | 'caption'

export const typography: Record<TextVariant, TypeStyle> = {
  display: {
    fontSize: 48,
    lineHeight: 56,
    fontWeight: '500',
    letterSpacing: -1,
    fontVariant: ['tabular-nums'],
  },
  title: { fontSize: 26, lineHeight: 32, fontWeight: '600', letterSpacing: -0.5 },
  heading: { fontSize: 17, lineHeight: 24, fontWeight: '600', letterSpacing: -0.2 },
  section: { fontSize: 15, lineHeight: 22, fontWeight: '600', letterSpacing: -0.1 },
  lead: { fontSize: 17, lineHeight: 27, fontWeight: '400', letterSpacing: -0.1 },
  body: { fontSize: 16, lineHeight: 24, fontWeight: '400' },
  bodyStrong: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
  small: { fontSize: 14, lineHeight: 20, fontWeight: '400' },
  smallStrong: { fontSize: 14, lineHeight: 20, fontWeight: '500' },
  label: { fontSize: 13, lineHeight: 18, fontWeight: '500' },
  caption: { fontSize: 12, lineHeight: 16, fontWeight: '400' },
}

/** The smallest edge of a touch target. */
export const hitSize = 44
export const controlHeights = {
  pointer: { sm: 28, md: 32, lg: 36 },
  touch: { sm: 36, md: 44, lg: 50 },
} as const
/** The least height of a list row. */
export const rowHeights = { pointer: 32, touch: 44 } as const
/** The widest that running text is laid out. */
export const READING_WIDTH = 680
export const focusRing = { width: 2, offset: 2 } as const
/** Milliseconds. */
export const motion = { fast: 120, base: 180, slow: 260 } as const
