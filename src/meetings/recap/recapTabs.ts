/** What a recap's address can name: two views, and the two sections beside or under the summary. */
export const RECAP_TABS = [
  { key: 'summary', label: 'Summary' },
  { key: 'actions', label: 'Promises' },
  { key: 'followup', label: 'Follow-up' },
  { key: 'transcript', label: 'Transcript' },
] as const

type RecapTabEntry = (typeof RECAP_TABS)[number]
export type RecapTab = RecapTabEntry['key']
export type RecapView = Extract<RecapTab, 'summary' | 'transcript'>

const isView = (tab: RecapTabEntry): tab is Extract<RecapTabEntry, { key: RecapView }> =>
  tab.key === 'summary' || tab.key === 'transcript'

/** The tabs that have a panel of their own. */
export const RECAP_VIEWS = RECAP_TABS.filter(isView)

export const viewOfTab = (tab: RecapTab): RecapView =>
  tab === 'transcript' ? 'transcript' : 'summary'

export const tabLabel = (tab: { key: RecapTab; label: string }, isTeamMeeting: boolean): string =>
  tab.key === 'actions' && isTeamMeeting ? 'Actions' : tab.label

export const recapTabOrNull = (value: unknown): RecapTab | null =>
  RECAP_TABS.find(({ key }) => key === value)?.key ?? null

export const parseRecapTab = (value: unknown, fallback: RecapTab = 'summary'): RecapTab =>
  recapTabOrNull(value) ?? fallback

// For people with a keyboard: the ids that tie a tab to its panel, and where the keys lead.

export const tabId = (tab: RecapTab) => `recap-tab-${tab}`
export const panelId = (tab: RecapTab) => `recap-panel-${tab}`

export function tabAfterKey(tab: RecapTab, key: string): RecapView | null {
  const views = RECAP_VIEWS.map((view) => view.key)
  const place = views.indexOf(viewOfTab(tab))
  switch (key) {
    case 'ArrowRight':
      return views[(place + 1) % views.length]!
    case 'ArrowLeft':
      return views.at(place - 1)!
    case 'Home':
      return views[0]!
    case 'End':
      return views.at(-1)!
    default:
      return null
  }
}

/** The view whose tab has the focus while the space bar is pressed. */
export function tabForSpace(key: string, elementId: string): RecapView | null {
  if (key !== ' ' && key !== 'Spacebar') return null
  return RECAP_VIEWS.find((view) => tabId(view.key) === elementId)?.key ?? null
}
