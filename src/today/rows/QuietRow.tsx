import { useState } from 'react'

import type { QuietItem, ReachOutChannel } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { relativeDayInZone } from '@/foundations/time/calendarDates'
import { firstName } from '@/foundations/words/peopleWords'
import { quietReason } from '@/foundations/words/rhythmWords'
import { KEEP_WARM_BUTTON } from '@/people/brief/briefWording'
import {
  type ContactAction,
  contactActions,
  type ContactKind,
} from '@/people/details/contactActions'
import { useKeepWarmOpener } from '@/people/keepWarm/KeepWarmHost'
import { showAlert } from '@/platform/alerts'
import { Button } from '@/ui/controls/Button'
import { copyText } from '@/ui/handoff/copyText'
import { openUrl } from '@/ui/handoff/openUrl'
import { type MenuAction, showActionMenu } from '@/ui/stores/actionMenu'
import { AppText } from '@/ui/text/AppText'

import { useTodayButtonSize } from '../TodayPage'
import { MeetingLink, PersonName } from './links'
import { Actions, Row, RowError } from './Row'

const SNOOZE_DAYS = 14

/** The ways to be in touch, as the backend calls them, and the app that each opens. */
export const REACH_OUT_CHANNELS: Partial<
  Record<ContactKind, { channel: ReachOutChannel; app: string }>
> = {
  whatsapp: { channel: 'whatsapp', app: 'WhatsApp' },
  email: { channel: 'email', app: 'Mail' },
  call: { channel: 'phone', app: 'Phone' },
}

type QuietRowProps = { row: QuietItem; zone: string; now: Date }

/** Somebody whose turn it is again. */
export function QuietRow({ row, zone, now }: QuietRowProps) {
  const { person, lastMeeting } = row
  const { id, displayName } = person
  const size = useTodayButtonSize()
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

/** Opens an app to write or call, and notes that the user got in touch once it has opened. */
function useReachOut(personId: string) {
  const [opening, setOpening] = useState(false)
  const [last, setLast] = useState<ReachOutChannel | null>(null)
  const log = useApiMutation('logReachOut', (api, channel: ReachOutChannel) =>
    api.logReachOut(personId, channel),
  )

  async function open(action: ContactAction) {
    const { channel, app } = REACH_OUT_CHANNELS[action.kind]!
    if (action.url === null) {
      offerCopy(action, { title: `Cannot open ${app}`, message: action.problem })
      return
    }
    setOpening(true)
    const opened = await openUrl(action.url, app)
    setOpening(false)
    if (!opened.ok) {
      offerCopy(action, {
        title: `Could not open ${app}`,
        message: 'You can copy the details instead.',
      })
      return
    }
    setLast(channel)
    await log.mutate(channel)
  }

  return {
    open,
    opening,
    busy: opening || log.state.status === 'running',
    error: log.state.status === 'error' ? log.state.error : null,
    logAgain: () => {
      if (last) void log.mutate(last)
    },
  }
}

function offerCopy(action: ContactAction, alert: { title: string; message: string }) {
  async function copy() {
    if (await copyText(action.copyValue, action.kind)) return
    showAlert({
      title: 'Could not copy',
      message: 'Copying to the clipboard failed. Please try again.',
    })
  }
  showAlert({
    ...alert,
    buttons: [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Copy', onPress: () => void copy() },
    ],
  })
}
