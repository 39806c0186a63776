import { useEffect, useState } from 'react'
import { AppState } from 'react-native'

import { MINUTE_MS } from '@/contracts/time/spans'
import { api } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useUserZone } from '@/foundations/time/useUserZone'

/** The calendar events that are still to come today. */
export function useUpcomingEvents(enabled: boolean) {
  const { zone, fallback } = useUserZone()
  const now = useMinuteClock()
  const query = useOrvoQuery(
    api.calendar.events.upcoming,
    enabled && fallback !== 'loading'
      ? { today: calendarDateInZone(now.toISOString(), zone) }
      : 'skip',
  )
  return { query, zone, now }
}

// Timers may fire a little early; the minute must have turned by then.
const AFTER_THE_TURN_MS = 50

/** The current time, renewed as each minute turns while the app is on screen. */
export function useMinuteClock(): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      clearTimeout(timer)
      timer = setTimeout(renew, MINUTE_MS - (Date.now() % MINUTE_MS) + AFTER_THE_TURN_MS)
    }
    const renew = () => {
      setNow(new Date())
      wait()
    }
    const appStates = AppState.addEventListener('change', (state) => {
      if (state === 'active') renew()
      else clearTimeout(timer)
    })
    if (AppState.currentState !== 'background' && AppState.currentState !== 'inactive') wait()
    return () => {
      clearTimeout(timer)
      appStates.remove()
    }
  }, [])
  return now
}
