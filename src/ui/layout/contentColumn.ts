import { READING_WIDTH, spacing } from '../theme/tokens'

/** How wide things are. Plain rules: nothing here may import interface code. */

const WIDE_FROM = 600
const DESK_FROM = 900
const PAGE_PADDING = spacing.lg
const CARD_DESK_WIDTH = 420 + spacing.xxl + 320

export const NAV_RAIL_WIDTH = 56
export const NAV_EXPANDED_WIDTH = 216
/** The comfortable width of running text. */
export const TEXT_MEASURE = READING_WIDTH
export const MEETING_RAIL = { min: 340, max: 360, gap: spacing.xxl, docMin: 600 } as const
export const TOP_BAR_TOUCH = 56
export const TOP_BAR_COMPACT = 52

export type ColumnKind = 'form' | 'list' | 'card'

export type ContentColumn = {
  wide: boolean
  desk: boolean
  width: number
  inset: number
  maximum: number
  contained: boolean
}

export type MeetingLayout =
  { beside: false } | { beside: true; rail: number; doc: number; maxWidth: number }

export const layoutFor = (windowWidth: number): 'phone' | 'wide' =>
  windowWidth >= WIDE_FROM ? 'wide' : 'phone'

export const webTabBarFor = (windowWidth: number): 'phone' | 'sidebar' =>
  layoutFor(windowWidth) === 'wide' ? 'sidebar' : 'phone'

export const navWidthFor = (expanded: boolean): number =>
  expanded ? NAV_EXPANDED_WIDTH : NAV_RAIL_WIDTH

export function contentColumnFor(
  windowWidth: number,
  kind: ColumnKind = 'form',
  platform: string | undefined = process.env.EXPO_OS,
  containerWidth: number | null = null,
  navWidth: number = NAV_RAIL_WIDTH,
): ContentColumn {
  const wide = platform === 'web' && layoutFor(windowWidth) === 'wide'
  const contained = wide && containerWidth !== null
  const available = Math.max(0, wide ? (containerWidth ?? windowWidth - navWidth) : windowWidth)
  const desk = wide && windowWidth >= DESK_FROM && available >= CARD_DESK_WIDTH + 2 * PAGE_PADDING
  const maximum = kind === 'list' ? 880 : kind === 'card' && desk ? CARD_DESK_WIDTH : 720
  const width = Math.min(maximum, Math.max(0, available - 2 * PAGE_PADDING))
  return { wide, desk, width, inset: (available - width) / 2, maximum, contained }
}

/** Whether a meeting's or person's page has room for a rail beside its text. */
export function meetingLayoutFor(column: ContentColumn): MeetingLayout {
  const { min, max, gap, docMin } = MEETING_RAIL
  const room = column.width + 2 * column.inset - 2 * PAGE_PADDING
  if (!column.wide || room < docMin + gap + min) return { beside: false }
  const rail = room >= TEXT_MEASURE + gap + max ? max : min
  const doc = Math.min(TEXT_MEASURE, room - gap - rail)
  return { beside: true, rail, doc, maxWidth: doc + gap + rail + 2 * PAGE_PADDING }
}

/** How far from the edge the text of such a page begins. */
export function railPageInset(column: ContentColumn): number {
  const layout = meetingLayoutFor(column)
  if (!layout.beside) return column.inset
  return (column.width + 2 * column.inset - layout.maxWidth) / 2 + PAGE_PADDING
}
