import { StyleSheet, View } from 'react-native'

import type { NoNextStepItem } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { relativeDayInZone } from '@/foundations/time/calendarDates'
import { metSubtitle } from '@/foundations/words/todayWords'
import { spacing } from '@/ui/theme/tokens'

import { MeetingLink, PersonName, TextLink } from './links'
import { Row, RowError } from './Row'

type NoNextStepRowProps = {
  row: NoNextStepItem
  zone: string
  now: Date
  onSetOne: (row: NoNextStepItem) => void
}

/** A meeting that ended without saying when to be in touch again. */
export function NoNextStepRow({ row, zone, now, onSetOne }: NoNextStepRowProps) {
  const { meetingId, person, startedAt } = row
  const skip = useApiMutation('skipNextStep', (api) =>
    api.skipFollowupPrompt(meetingId, 'next_step'),
  )
  const phrase = `${person.displayName}, met ${relativeDayInZone(startedAt, zone, now)}`
  return (
    <Row
      records={[
        { kind: 'person', id: person.id },
        { kind: 'recap', id: meetingId },
      ]}
    >
      <PersonName id={person.id} name={person.displayName} />
      <MeetingLink meetingId={meetingId} label={metSubtitle(row, zone, now)} />
      <View style={styles.links}>
        <TextLink
          label="Set next step"
          accessibilityLabel={`Set a next step with ${phrase}`}
          onPress={() => onSetOne(row)}
        />
        <TextLink
          label="Not now"
          muted
          loading={skip.state.status === 'running'}
          accessibilityLabel={`Not now: no next step with ${phrase}`}
          onPress={() => void skip.mutate()}
        />
      </View>
      {skip.state.status === 'error' ? <RowError error={skip.state.error} what="skip it" /> : null}
    </Row>
  )
}

const styles = StyleSheet.create({
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.lg, marginVertical: -spacing.xs },
})
