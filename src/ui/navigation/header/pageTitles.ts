import type { RouteLike, StackStateLike } from '../panes/splitRules'

/** What each page is called in a browser's tab and on the way back to it: never by whom or what it shows. */
const TITLES: Record<string, string> = {
  '': 'Today',
  today: 'Today',
  people: 'People',
  meetings: 'Meetings',
  'person/[personId]': 'Person',
  'recap/[meetingId]': 'Meeting',
  card: 'My card',
  'card/edit': 'Your card',
  settings: 'Settings',
  'settings/calendars': 'Calendars',
  'settings/identities': 'Identities',
  'settings/languages': 'Languages',
  'settings/macs': 'Your Macs',
  'settings/memory': 'Forget what Orvo has learned',
  record: 'Record',
  debrief: 'Debrief',
  import: 'Import a recording',
  'people/add': 'Add a person',
  'people/scan': 'Scan a card',
  link: 'Link Orvo for Mac',
  'mac-sign-in': 'Sign in to Orvo for Mac',
  'oauth/callback': 'Calendars',
  'sign-in': 'Sign in',
  'sign-up': 'Create your account',
}

/** `route` as its file is named, such as "(app)/(tabs)/card/index". */
export const pageTitle = (route: string): string | undefined =>
  TITLES[route.replace(/\([^)]*\)\/?/g, '').replace(/(^|\/)index$/, '')]

/** Of the page that shows in one route of a stack, however deep it lies there. */
export function titleInStack({ routes }: StackStateLike, key: string): string | undefined {
  const route = routes.find((one) => one.key === key)
  return route && pageTitle(shownIn(route))
}

function shownIn({ name, state }: RouteLike): string {
  const inner = state?.routes[state.index ?? state.routes.length - 1]
  return inner ? `${name}/${shownIn(inner)}` : name
}
