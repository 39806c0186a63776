import { useRouter } from 'expo-router'
import { createContext, useContext } from 'react'

import { useSplitPane } from './panes/splitPane'
import type { RecordReference } from './records'

export const TodayRouteContext = createContext(false)
export const MeetingsRouteContext = createContext(false)

export const useTodayRoute = (): boolean => useContext(TodayRouteContext)
export const useMeetingsRoute = (): boolean => useContext(MeetingsRouteContext)

const routesIn = (tab: string) =>
  ({ person: `${tab}/person/[personId]`, recap: `${tab}/recap/[meetingId]` }) as const

const TODAY = routesIn('/(app)/(tabs)/(today)')
const MEETINGS = routesIn('/(app)/(tabs)/(meetings)')
const ANYWHERE = routesIn('')

/** A record opens on top of the tab it was opened from. */
export function useRecordRoutes(): { person: string; recap: string } {
  const inToday = useTodayRoute()
  const inMeetings = useMeetingsRoute()
  return inToday ? TODAY : inMeetings ? MEETINGS : ANYWHERE
}

export function useOpenRecord(): (record: RecordReference) => void {
  const router = useRouter()
  const routes = useRecordRoutes()
  const { side, openFromList } = useSplitPane()
  return (record) => {
    if (side === 'list' && openFromList(record)) return
    router.push(
      record.kind === 'recap'
        ? { pathname: routes.recap, params: { meetingId: record.id } }
        : { pathname: routes.person, params: { personId: record.id } },
    )
  }
}
