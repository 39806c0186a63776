import { api } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'
import { todayNeedsCount } from '@/foundations/words/todayWords'

/** What today asks of the user, in the zone their account lives in. */
export function useToday() {
  const userZone = useUserZone()
  const now = useNow()
  const date = userZone.fallback === 'loading' ? null : calendarDateInZone(now, userZone.zone)
  const query = useOrvoQuery(api.followup.today.get, date ? { today: date } : 'skip')
  return { query, date, userZone, now }
}

/** The number on the Today tab. */
export function useTodayCount(): number {
  const { query, date } = useToday()
  return todayNeedsCount(query.data, date)
}
