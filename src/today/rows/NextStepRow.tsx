import type { NextStepItem } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { nextStepDue, nextStepSource } from '@/foundations/words/nextStepWords'
import { TodayBrief } from '@/people/brief/TodayBrief'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'

import { MeetingLink, PersonName } from './links'
import { Actions, Row, RowError } from './Row'

type NextStepRowProps = { row: NextStepItem; zone: string; now: Date }

/** A next step that is due. */
export function NextStepRow({ row, zone, now }: NextStepRowProps) {
  const { id, text, person, meetingId, brief } = row
  const size = useRowButtonSize()
  const update = useApiMutation('updateReminder', (api, status: 'done' | 'dismissed') =>
    api.updateReminder(id, { status }),
  )
  const busy = update.state.status === 'running'
  const due = nextStepDue(row, zone, now)
  const source = nextStepSource(row)
  return (
    <Row
      records={[
        person && { kind: 'person', id: person.id },
        meetingId ? { kind: 'recap', id: meetingId } : null,
      ]}
    >
      <AppText variant="small" style={{ fontWeight: '600' }}>
        {text}
      </AppText>
      {person ? <PersonName id={person.id} name={person.displayName} as="meta" /> : null}
      <AppText variant="small" tone={due.startsWith('Overdue') ? 'bad' : 'muted'}>
        {due}
      </AppText>
      {meetingId && source ? <MeetingLink meetingId={meetingId} label={source} /> : null}
      <Actions>
        <Button
          label="Done"
          icon="checkmark"
          size={size}
          block={false}
          disabled={busy}
          accessibilityLabel={`Done: ${text}`}
          onPress={() => void update.mutate('done')}
        />
        <Button
          label="Dismiss"
          variant="quiet"
          size={size}
          block={false}
          disabled={busy}
          accessibilityLabel={`Dismiss: ${text}`}
          onPress={() => void update.mutate('dismissed')}
        />
      </Actions>
      {update.state.status === 'error' ? (
        <RowError error={update.state.error} what="update the reminder" />
      ) : null}
      {person ? (
        <TodayBrief
          personId={person.id}
          personName={person.displayName}
          brief={brief}
          zone={zone}
          now={now}
        />
      ) : null}
    </Row>
  )
}
