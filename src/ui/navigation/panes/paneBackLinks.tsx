import { StyleSheet, View } from 'react-native'

import { api } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { meetingTitle } from '@/foundations/words/meetingTitle'

import { Button } from '../../controls/Button'
import { useSplitPane } from './splitPane'
import { type RouteLike, recordOfRoute, type StackStateLike } from './splitRules'

/** The page underneath the shown one. */
export type PageBefore = { kind: 'person' | 'meeting'; id: string }

export function pageBefore(state: StackStateLike | undefined, routeKey: string): PageBefore | null {
  const routes: readonly RouteLike[] = state?.routes ?? []
  const position = routes.findIndex(({ key }) => key === routeKey)
  const record = position > 0 ? recordOfRoute(routes[position - 1]) : null
  return record && { kind: record.kind === 'recap' ? 'meeting' : 'person', id: record.id }
}

export function personBefore(state: StackStateLike | undefined, routeKey: string): string | null {
  const before = pageBefore(state, routeKey)
  return before?.kind === 'person' ? before.id : null
}

export const backToPerson = (name: string) => `Back to ${name}`
export const backToMeeting = (title: string) => `Back to ${title}`

type Navigated = {
  navigation: { getState: () => unknown; goBack: () => void }
  route: { key: string }
}

/** Options of the person and recap pages: beside a list, their header names the page underneath. */
export const panePageOptions =
  (wide: boolean, title: string) =>
  ({ navigation, route }: Navigated) => {
    const before = wide ? pageBefore(navigation.getState() as StackStateLike, route.key) : null
    if (!before) return { title }
    return {
      title,
      headerLeft: () => <PaneBackLink before={before} onPress={() => navigation.goBack()} />,
    }
  }

type BackLinkProps = { onPress: () => void }

export function PaneBackLink({ before, onPress }: BackLinkProps & { before: PageBefore }) {
  return before.kind === 'person' ? (
    <PersonBackLink personId={before.id} onPress={onPress} />
  ) : (
    <MeetingBackLink meetingId={before.id} onPress={onPress} />
  )
}

function useIsBesideList(): boolean {
  const { side, record } = useSplitPane()
  return side === 'detail' && record !== null
}

export function PersonBackLink({ personId, onPress }: BackLinkProps & { personId: string }) {
  const isActive = useIsBesideList()
  const person = useOrvoQuery(api.people.people.get, isActive ? { personId } : 'skip')
  if (!isActive || !person.data) return null
  const { displayName } = person.data
  return <BackButton label={displayName} spoken={backToPerson(displayName)} onPress={onPress} />
}

function MeetingBackLink({ meetingId, onPress }: BackLinkProps & { meetingId: string }) {
  const isActive = useIsBesideList()
  const detail = useOrvoQuery(
    api.recording.meetings.get,
    isActive ? { meetingId, recapShape: 'v5' } : 'skip',
  )
  if (!isActive || !detail.data) return null
  const { meeting } = detail.data
  const title = meetingTitle(meeting, meeting.people)
  return <BackButton label={title} spoken={backToMeeting(title)} onPress={onPress} />
}

function BackButton({ label, spoken, onPress }: BackLinkProps & { label: string; spoken: string }) {
  return (
    <View style={styles.slot}>
      <Button
        variant="quiet"
        size="small"
        block={false}
        icon="chevron.left"
        label={label}
        accessibilityLabel={spoken}
        onPress={onPress}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  slot: { alignSelf: 'stretch', justifyContent: 'center', flexShrink: 1 },
})
