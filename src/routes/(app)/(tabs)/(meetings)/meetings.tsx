import { WebTabRoute } from '@/shell/tabs/WebTabRoute'

export default function MeetingsRoute() {
  return (
    <WebTabRoute
      fallback="/(app)/(tabs)/(meetings)"
      emptyText="Choose a meeting to read its recap"
    />
  )
}
