import type { QuietItem } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { relativeDayInZone } from '@/foundations/time/calendarDates'
import { firstName } from '@/foundations/words/peopleWords'
import { quietReason } from '@/foundations/words/rhythmWords'
import { KEEP_WARM_BUTTON } from '@/people/brief/briefWording'
import { useKeepWarmOpener } from '@/people/keepWarm/KeepWarmHost'
import { Button } from '@/ui/controls/Button'
import { contactActions } from '@/ui/handoff/contactActions'
import { type MenuAction, showActionMenu } from '@/ui/stores/actionMenu'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'

import { MeetingLink, PersonName } from './links'
import { Actions, Row, RowError } from './Row'
import { REACH_OUT_CHANNELS, useReachOut } from './useReachOut'

const SNOOZE_DAYS = 14

type QuietRowProps = { row: QuietItem; zone: string; now: Date }

/** Somebody whose turn it is again. */
export function QuietRow({ row, zone, now }: QuietRowProps) {
  const { person, lastMeeting } = row
  const { id, displayName } = person
  const size = useRowButtonSize()
  const reachOut = useReachOut(id)
  const snooze = useApiMutation('snoozeRhythm', (api) => api.snoozeRhythm(id, SNOOZE_DAYS))
  const openKeepWarm = useKeepWarmOpener()
  const busy = reachOut.busy || snooze.state.status === 'running'

  const choices: MenuAction[] = contactActions({
    displayName,
    email: person.email,
    phone: person.phone,
  })
    .filter(({ kind }) => REACH_OUT_CHANNELS[kind])
    .map((action) => ({ label: action.label, onPress: () => void reachOut.open(action) }))
  if (openKeepWarm) {
    choices.push({ label: KEEP_WARM_BUTTON, onPress: () => openKeepWarm({ id, displayName }) })
  }
  const summary = lastMeeting?.tldr

  return (
    <Row
      records={[
        { kind: 'person', id },
        lastMeeting && summary ? { kind: 'recap', id: lastMeeting.id } : null,
      ]}
    >
      <PersonName id={id} name={displayName} priority={person.priority} />
      <AppText variant="small" tone="muted">
        {quietReason(row, now)}
      </AppText>
      {lastMeeting && summary ? (
        <MeetingLink
          meetingId={lastMeeting.id}
          label={`Last: ${relativeDayInZone(lastMeeting.startedAt, zone, now)} · ${summary}`}
          muted={false}
          lines={2}
        />
      ) : null}
      <Actions>
        {choices.length > 0 ? (
          <Button
            label="Reach out"
            size={size}
            block={false}
            loading={reachOut.opening}
            disabled={busy}
            accessibilityLabel={`Reach out to ${displayName}`}
            accessibilityHint={`Choose how: ${eitherOf(choices.map(({ label }) => label))}`}
            onPress={() => showActionMenu(choices, `Reach out to ${firstName(displayName)}`)}
          />
        ) : null}
        <Button
          label="Snooze 2 weeks"
          variant="quiet"
          size={size}
          block={false}
          disabled={busy}
          accessibilityLabel={`Snooze ${displayName} for 2 weeks`}
          onPress={() => void snooze.mutate()}
        />
      </Actions>
      {reachOut.error ? (
        <>
          <RowError error={reachOut.error} what="record that you got in touch" />
          <Button
            label="Try again"
            variant="ghost"
            size={size}
            block={false}
            disabled={busy}
            accessibilityLabel={`Record again that you got in touch with ${displayName}`}
            onPress={reachOut.logAgain}
          />
        </>
      ) : null}
      {snooze.state.status === 'error' ? (
        <RowError error={snooze.state.error} what="snooze" />
      ) : null}
    </Row>
  )
}

const eitherOf = (labels: readonly string[]): string =>
  labels.length < 2 ? labels.join('') : `${labels.slice(0, -1).join(', ')} or ${labels.at(-1)}`
