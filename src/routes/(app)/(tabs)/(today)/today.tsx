import { WebTabRoute } from '@/shell/tabs/WebTabRoute'

export default function TodayRoute() {
  return (
    <WebTabRoute
      fallback="/(app)/(tabs)/(today)"
      emptyText="Choose a meeting or a person to open it here"
    />
  )
}
