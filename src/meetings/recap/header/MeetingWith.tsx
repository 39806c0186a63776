import { StyleSheet, View } from 'react-native'

import type { MeetingDetail, PersonSummary } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { Button } from '@/ui/controls/Button'
import { RecordLink } from '@/ui/navigation/RecordLink'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, spacing } from '@/ui/theme/tokens'

import { DetailLine } from './DetailLine'
import { MeetingIdentity, useMeetingIdentity } from './MeetingIdentity'
import type { MeetingPeople } from './useMeetingPeople'

type MeetingWithProps = {
  detail: MeetingDetail
  people: MeetingPeople
  /** As labelled lines, in the details; otherwise as one row, in the header. */
  lines?: boolean
}

/** Who a meeting was with and which identity it is filed under, both to be changed. */
export function MeetingWith({ detail: { meeting }, people, lines = false }: MeetingWithProps) {
  const identity = useMeetingIdentity(meeting)
  const rowHeight = useRowHeight()

  const names = (
    <>
      {meeting.people.map((person) => (
        <PersonName key={person.id} person={person} small={lines} />
      ))}
      <View style={!meeting.people.length && styles.first}>
        {meeting.people.length > 0 ? (
          <Button
            label="Change"
            size="small"
            variant={lines ? 'quiet' : 'ghost'}
            accessibilityLabel="Change who this meeting was with"
            loading={people.state.status === 'running'}
            onPress={people.change}
          />
        ) : (
          <Button
            label="Add who this was with"
            icon="person.badge.plus"
            size="small"
            variant="ghost"
            loading={people.state.status === 'running'}
            onPress={people.add}
          />
        )}
      </View>
    </>
  )
  const chip = identity.current ? <MeetingIdentity identity={identity} short={lines} /> : null

  return (
    <View style={styles.stack}>
      {identity.state.status === 'error' ? (
        <FailureLine>{userMessageFor(identity.state.error)}</FailureLine>
      ) : null}
      {lines ? (
        <>
          <DetailLine label="With" rowHeight={meeting.people.length > 0 ? rowHeight : undefined}>
            <View style={styles.row}>{names}</View>
          </DetailLine>
          {chip ? <DetailLine label="As">{chip}</DetailLine> : null}
        </>
      ) : (
        <View style={styles.row}>
          {meeting.people.length > 0 ? (
            <AppText variant="small" tone="muted">
              With
            </AppText>
          ) : null}
          {names}
          {chip}
        </View>
      )}
      {people.state.status === 'error' ? (
        <FailureLine>
          {`Could not change who this was with. ${userMessageFor(people.state.error)}`}
        </FailureLine>
      ) : null}
    </View>
  )
}

function useRowHeight(): number {
  const { compact } = useControlMetrics()
  return compact ? 32 : hitSize
}

function PersonName({ person, small }: { person: PersonSummary; small: boolean }) {
  const minHeight = useRowHeight()
  return (
    <RecordLink
      record={{ kind: 'person', id: person.id }}
      accessibilityLabel={`Open ${person.displayName}`}
      style={({ pressed }) => [styles.person, { minHeight }, pressed && styles.pressed]}
    >
      <Avatar name={person.displayName} id={person.id} size={small ? 20 : 24} />
      <AppText
        variant={small ? 'small' : 'smallStrong'}
        tone="orvo"
        numberOfLines={1}
        style={styles.name}
      >
        {person.displayName}
      </AppText>
    </RecordLink>
  )
}

const styles = StyleSheet.create({
  stack: { gap: spacing.xs },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
  person: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  name: { flexShrink: 1 },
  // The button's word, not its edge, stands in line with the text above.
  first: { marginLeft: -11 },
  pressed: { opacity: 0.6 },
})
