import { Component, type ReactNode, useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { Note } from '@/ui/states/Note'

import { FoldLine } from '../rows/FoldLine'
import { Section, SectionNote } from '../Section'
import { useCalendarConnections } from './calendars'
import { EventRow } from './EventRow'
import { EVENTS_SHOWN, orderEvents } from './eventRules'
import { useUpcomingEvents } from './useUpcomingEvents'

export const COMING_UP_TITLE = 'Coming up'
export const COMING_UP_FAILED = 'Could not load your coming meetings.'
const SHOW_FEWER = 'Show fewer'
const showMore = (hidden: number) => `Show ${hidden} more`

/** The next events of the user's calendars. What goes wrong in here leaves the rest of Today alone. */
export const ComingUp = () => (
  <ComingUpBoundary>
    <ComingUpSection />
  </ComingUpBoundary>
)

class ComingUpBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }
  static getDerivedStateFromError = () => ({ failed: true })
  override componentDidCatch(error: unknown) {
    logFailure('[calendar] the Coming up section failed to draw', error, 'calendar.coming_up')
  }
  override render() {
    return this.state.failed ? null : this.props.children
  }
}

function ComingUpSection() {
  const hasCalendars = Boolean(useCalendarConnections().data?.accounts.length)
  const { query, zone, now } = useUpcomingEvents(hasCalendars)
  const refreshFailed = useRefreshOnce(hasCalendars)
  const [isUnfolded, setIsUnfolded] = useState(false)

  if (!hasCalendars) return null
  const events = orderEvents(query.data?.events ?? [], now, zone)
  const failed = refreshFailed || query.status === 'error'
  if (events.length === 0 && !failed) return null

  const hidden = events.length - EVENTS_SHOWN
  return (
    <Section title={COMING_UP_TITLE}>
      {(isUnfolded ? events : events.slice(0, EVENTS_SHOWN)).map((event) => (
        <EventRow key={event.id} event={event} zone={zone} now={now} />
      ))}
      {hidden > 0 ? (
        <FoldLine
          label={isUnfolded ? SHOW_FEWER : showMore(hidden)}
          expanded={isUnfolded}
          onPress={() => setIsUnfolded(!isUnfolded)}
        />
      ) : null}
      {failed ? (
        <SectionNote>
          <Note tone="muted" icon="info.circle">
            {COMING_UP_FAILED}
          </Note>
        </SectionNote>
      ) : null}
    </Section>
  )
}

/** Asks the backend to read the calendars anew, once while the section stands. */
function useRefreshOnce(hasCalendars: boolean): boolean {
  const api = useApi()
  const offline = useIsOffline()
  const isStarted = useRef(false)
  const [failed, setFailed] = useState(false)
  useEffect(() => {
    if (!hasCalendars || offline || isStarted.current) return
    isStarted.current = true
    api.refreshCalendarEvents().catch((error: unknown) => {
      logFailure('[calendar] could not refresh', error, 'calendar.refresh')
      setFailed(true)
    })
  }, [api, hasCalendars, offline])
  return failed
}
