import { MeetingsScreen } from '@/meetings/list/MeetingsScreen'
import { TodayScreen } from '@/today/TodayScreen'
import { useStackOptions } from '@/ui/navigation/header/stackOptions'
import { SPLIT_LIST_WIDTH } from '@/ui/navigation/panes/splitRules'
import { SplitView } from '@/ui/navigation/panes/SplitView'
import { MeetingsRouteContext, TodayRouteContext } from '@/ui/navigation/recordRoutes'

import { TabStack } from './TabStack'

export function TodayStackLayout() {
  const { headerShown } = useStackOptions([])
  return (
    <TodayRouteContext.Provider value={true}>
      <SplitView
        group="(today)"
        home="/today"
        listRoute="today"
        title="Today"
        listWidth={SPLIT_LIST_WIDTH}
        list={<TodayScreen />}
        listHeaderShown={headerShown}
      >
        <TabStack title="Today" listRoute="today" />
      </SplitView>
    </TodayRouteContext.Provider>
  )
}

export const PeopleStackLayout = () => <TabStack title="People" listRoute="people" />

export function MeetingsStackLayout() {
  const { headerShown } = useStackOptions([])
  return (
    <MeetingsRouteContext.Provider value={true}>
      <SplitView
        group="(meetings)"
        home="/meetings"
        listRoute="meetings"
        title="Meetings"
        list={<MeetingsScreen />}
        listHeaderShown={headerShown}
      >
        <TabStack title="Meetings" listRoute="meetings" />
      </SplitView>
    </MeetingsRouteContext.Provider>
  )
}
