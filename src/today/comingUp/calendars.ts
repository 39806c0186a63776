import { api } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

/** Which calendars can be connected, and which accounts are. */
export const useCalendarConnections = () => useOrvoQuery(api.calendar.connections.list, {})

/** Whether the backend can connect any calendar at all. */
export function useCalendarAvailable(): boolean {
  const providers = useCalendarConnections().data?.providers
  return Boolean(providers?.google || providers?.microsoft)
}
