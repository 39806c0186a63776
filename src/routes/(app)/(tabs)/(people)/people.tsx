import { PeopleScreen } from '@/people/list/PeopleScreen'
import { PEOPLE_WORDING } from '@/people/list/peopleWording'
import { WebTabRoute } from '@/shell/tabs/WebTabRoute'

export default function PeopleRoute() {
  return (
    <WebTabRoute
      fallback="/(app)/(tabs)/(people)"
      emptyText={PEOPLE_WORDING.paneEmpty}
      list={<PeopleScreen />}
    />
  )
}
