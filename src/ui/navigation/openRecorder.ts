import type { Href } from 'expo-router'

export type RecorderStart = 'choose' | 'now'
export type EventToRecord = { calendarEventId: string; online: boolean }
type Pusher = { push: (href: Href) => void }

/** The one way into the recorder. It opens and waits for a press unless `start` is "now". */
export function openRecorder(
  router: Pusher,
  personId?: string,
  event?: EventToRecord,
  start: RecorderStart = 'choose',
): void {
  const params: Record<string, string> = {}
  if (personId) params.personId = personId
  if (event) {
    params.calendarEventId = event.calendarEventId
    if (event.online) params.capture = 'online'
  }
  if (start === 'now') params.start = 'now'
  router.push(Object.keys(params).length ? { pathname: '/record', params } : '/record')
}

export const startsAtOnce = (params: { start?: string | string[] }): boolean =>
  params.start === 'now'
