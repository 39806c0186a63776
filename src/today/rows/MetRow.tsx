import { api } from '@/foundations/api/functionReferences'
import type { HandoffChannel, MetItem } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { relativeDayInZone } from '@/foundations/time/calendarDates'
import { metSubtitle } from '@/foundations/words/todayWords'
import { draftRecipient } from '@/meetings/drafts/draftCardRules'
import { type FollowupHandoff, useFollowupHandoff } from '@/meetings/drafts/useFollowupHandoff'
import { Button } from '@/ui/controls/Button'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { MailGlyph, WhatsAppGlyph } from '@/ui/text/ContactGlyphs'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'

import { MeetingLink, PersonName } from './links'
import { Actions, Row, RowError } from './Row'

type MetRowProps = { row: MetItem; zone: string; now: Date }

/** Somebody met, with the follow-up to send them. */
export function MetRow({ row, zone, now }: MetRowProps) {
  const { meetingId, person, followup } = row
  const size = useRowButtonSize()
  const skip = useApiMutation('skipFollowup', (orvo) =>
    orvo.skipFollowupPrompt(meetingId, 'followup'),
  )
  const hasDrafts = followup?.status === 'ready' || followup?.status === 'sent'
  const handoff = useFollowupHandoff({
    meetingId,
    people: [person],
    summary: followup,
    query: useOrvoRecord(
      api.followup.followups.get,
      hasDrafts ? { meetingId } : 'skip',
      'Follow-up',
    ),
    zone,
    timedOut: false,
  })
  const phrase = `${person.displayName}, met ${relativeDayInZone(row.startedAt, zone, now)}`
  const preview = followup?.whatsappText?.trim()

  return (
    <Row
      records={[
        { kind: 'person', id: person.id },
        { kind: 'recap', id: meetingId },
      ]}
    >
      <PersonName id={person.id} name={person.displayName} />
      <MeetingLink meetingId={meetingId} label={metSubtitle(row, zone, now)} />
      {preview ? (
        <AppText variant="small" tone="inkSoft" numberOfLines={3} style={{ marginTop: spacing.xs }}>
          {preview}
        </AppText>
      ) : null}
      {handoff.isForAnother ? (
        <AppText variant="small" tone="muted">
          {draftRecipient('whatsapp', null, true)}
        </AppText>
      ) : null}
      {followup && !handoff.blocked ? null : (
        <AppText variant="small" tone="muted">
          {followup ? handoff.blocked : 'The follow-up drafts are still being written.'}
        </AppText>
      )}
      {handoff.loadError ? <RowError error={handoff.loadError} what="load the drafts" /> : null}
      {followup ? (
        <Actions>
          {handoff.blocked ? null : (
            <>
              <SendButton channel="whatsapp" handoff={handoff} phrase={phrase} />
              {followup.hasEmail ? (
                <SendButton channel="email" handoff={handoff} phrase={phrase} />
              ) : null}
            </>
          )}
          <Button
            label="Skip"
            variant="quiet"
            size={size}
            block={false}
            loading={skip.state.status === 'running'}
            accessibilityLabel={`Skip the follow-up to ${phrase}`}
            onPress={() => void skip.mutate()}
          />
        </Actions>
      ) : null}
      <HandoffNotes handoff={handoff} />
      {skip.state.status === 'error' ? <RowError error={skip.state.error} what="skip it" /> : null}
    </Row>
  )
}

const SEND = {
  whatsapp: { label: 'WhatsApp', spoken: 'Send on WhatsApp', Glyph: WhatsAppGlyph },
  email: { label: 'Email', spoken: 'Send by email', Glyph: MailGlyph },
} as const

type SendButtonProps = { channel: HandoffChannel; handoff: FollowupHandoff; phrase: string }

function SendButton({ channel, handoff, phrase }: SendButtonProps) {
  const size = useRowButtonSize()
  const { draft, opening, send } = handoff.channel(channel)
  const { label, spoken, Glyph } = SEND[channel]
  return (
    <Button
      label={label}
      variant={channel === 'email' ? 'mail' : 'whatsapp'}
      // The button gives the glyph its colour.
      icon={<Glyph size={size === 'small' ? 15 : 18} color="" />}
      size={size}
      block={false}
      loading={opening}
      disabled={handoff.busy || !draft}
      accessibilityLabel={handoff.isForAnother ? spoken : `${spoken} to ${phrase}`}
      onPress={send}
    />
  )
}

function HandoffNotes({ handoff }: { handoff: FollowupHandoff }) {
  const channels = [handoff.channel('whatsapp'), handoff.channel('email')]
  return (
    <>
      {channels.some(({ copied }) => copied) ? (
        <Note tone="ok" icon="doc.on.doc">
          Draft copied.
        </Note>
      ) : null}
      {channels.map(({ unmarkedError }) =>
        unmarkedError ? (
          <Note key={unmarkedError} tone="bad" icon="exclamationmark.triangle.fill">
            {unmarkedError}
          </Note>
        ) : null,
      )}
    </>
  )
}
