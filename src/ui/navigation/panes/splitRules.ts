import { layoutFor, MEETING_RAIL, NAV_RAIL_WIDTH } from '../../layout/contentColumn'
import { spacing } from '../../theme/tokens'
import { type RecordReference, sameRecord } from '../records'

/** How a wide window shares its room between a list and the opened record. Plain rules only. */

export const SPLIT_LIST_WIDTH = 300
export const SPLIT_LIST_CARDS = 380
export const SPLIT_DIVIDER = 1
export const SPLIT_PANE_MIN = 520
export const SPLIT_MIN_WINDOW = NAV_RAIL_WIDTH + SPLIT_LIST_WIDTH + SPLIT_DIVIDER + SPLIT_PANE_MIN
/** The room a recap needs to show its rail beside the text. */
export const SPLIT_PANE_FOR_DOCUMENT =
  MEETING_RAIL.docMin + MEETING_RAIL.gap + MEETING_RAIL.min + 2 * spacing.lg
const DOCUMENT_SLACK = 4
export const SPLIT_LIST_CLOSES_BELOW =
  NAV_RAIL_WIDTH + SPLIT_LIST_WIDTH + SPLIT_DIVIDER + SPLIT_PANE_FOR_DOCUMENT - DOCUMENT_SLACK

export type RouteLike = {
  name: string
  key?: string
  params?: object
  state?: StackStateLike
}
export type StackStateLike = {
  routes: readonly RouteLike[]
  index?: number
  key?: string
  stale?: boolean
}

/** The stack inside the first route of this name, wherever it is nested. */
export function stackStateFor(
  state: StackStateLike | null | undefined,
  group: string,
): StackStateLike | null {
  for (const route of state?.routes ?? []) {
    if (route.name === group) return route.state ?? null
    const deeper = stackStateFor(route.state, group)
    if (deeper) return deeper
  }
  return null
}

const RECORD_ROUTES = {
  'recap/[meetingId]': { kind: 'recap', parameter: 'meetingId' },
  'person/[personId]': { kind: 'person', parameter: 'personId' },
} as const

export function recordOfRoute(route: RouteLike | null | undefined): RecordReference | null {
  const shown = RECORD_ROUTES[route?.name as keyof typeof RECORD_ROUTES]
  if (!shown) return null
  const id = (route?.params as Record<string, unknown> | undefined)?.[shown.parameter]
  return typeof id === 'string' && id ? { kind: shown.kind, id } : null
}

const routeOfRecord = ({ kind, id }: RecordReference): RouteLike =>
  kind === 'recap'
    ? { name: 'recap/[meetingId]', params: { meetingId: id } }
    : { name: 'person/[personId]', params: { personId: id } }

const visibleRoutes = ({ routes, index }: StackStateLike): readonly RouteLike[] =>
  routes.slice(0, (index ?? routes.length - 1) + 1)

export const shownRecord = (state: StackStateLike | null | undefined): RecordReference | null =>
  state ? recordOfRoute(visibleRoutes(state).at(-1)) : null

const orList = (routes: readonly RouteLike[], listRoute: string): readonly RouteLike[] =>
  routes.length ? routes : [{ name: listRoute }]

/**
 * The stack once another record was picked in the list: the new one stands where the first record stood.
 * "push" when none is open yet, null when there is nothing to do.
 */
export function routesAfterPick(
  state: StackStateLike,
  listRoute: string,
  picked: RecordReference,
): readonly RouteLike[] | 'push' | null {
  const visible = visibleRoutes(state)
  const first = visible.findIndex((route) => recordOfRoute(route))
  if (first < 0) return 'push'
  if (
    first === visible.length - 1 &&
    first > 0 &&
    sameRecord(recordOfRoute(visible[first]), picked)
  )
    return null
  return [...orList(visible.slice(0, first), listRoute), routeOfRecord(picked)]
}

/** The stack without deleted records and what was opened from them; null when none of them is in it. */
export function routesAfterDelete(
  state: StackStateLike,
  listRoute: string,
  deleted: readonly RecordReference[],
): readonly RouteLike[] | null {
  const visible = visibleRoutes(state)
  const first = visible.findIndex((route) => {
    const record = recordOfRoute(route)
    return deleted.some((gone) => sameRecord(gone, record))
  })
  return first < 0 ? null : orList(visible.slice(0, first), listRoute)
}

const paneBeside = (windowWidth: number, navWidth: number, listWidth: number) =>
  windowWidth - navWidth - listWidth - SPLIT_DIVIDER

/** Whether an open recap leaves too little room for the list beside it. */
export const listClosesFor = (
  windowWidth: number,
  navWidth: number = NAV_RAIL_WIDTH,
  listWidth: number = SPLIT_LIST_WIDTH,
): boolean =>
  paneBeside(windowWidth, navWidth, listWidth) < SPLIT_PANE_FOR_DOCUMENT - DOCUMENT_SLACK

export type SplitLayout =
  { split: false } | { split: true; list: number; pane: number; collapsed: boolean; auto: boolean }

export function splitLayoutFor(
  windowWidth: number,
  platform: string | undefined = process.env.EXPO_OS,
  navWidth: number = NAV_RAIL_WIDTH,
  listCollapsed: boolean | null = null,
  listWidth: number = SPLIT_LIST_WIDTH,
  recapOpen = false,
): SplitLayout {
  const pane = paneBeside(windowWidth, navWidth, listWidth)
  if (platform !== 'web' || layoutFor(windowWidth) !== 'wide' || pane < SPLIT_PANE_MIN)
    return { split: false }
  const auto = recapOpen && listClosesFor(windowWidth, navWidth, listWidth)
  const collapsed = listCollapsed ?? auto
  return collapsed
    ? { split: true, list: 0, pane: windowWidth - navWidth, collapsed, auto }
    : { split: true, list: listWidth, pane, collapsed, auto }
}

export type PaneKeyPress = {
  key: string
  defaultPrevented: boolean
  insidePane: boolean
  inTextField: boolean
  overlayOpen: boolean
}

export const escapeClosesPane = (press: PaneKeyPress): boolean =>
  press.key === 'Escape' &&
  !press.defaultPrevented &&
  press.insidePane &&
  !press.inTextField &&
  !press.overlayOpen
