import { useRouter } from 'expo-router'
import { Platform, StyleSheet, View } from 'react-native'

import type { CalendarEvent } from '@/foundations/api/accountRecords'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { openRecorder } from '@/ui/navigation/openRecorder'
import { usePaneOpener } from '@/ui/navigation/panes/paneOpener'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { recordKey, type RecordReference } from '@/ui/navigation/records'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics, useRowButtonSize } from '@/ui/theme/controlMetrics'
import { hitSize, spacing } from '@/ui/theme/tokens'

import { Row } from '../rows/Row'
import { eventTimeLabel, type InvitedItem, invitedItems } from './eventRules'

type EventRowProps = { event: CalendarEvent; zone: string; now: Date }

export function EventRow({ event, zone, now }: EventRowProps) {
  const { title, meetingId } = event
  const { shown, more } = invitedItems(event)
  return (
    <Row
      records={[
        meetingId ? { kind: 'recap', id: meetingId } : null,
        ...shown.map(({ personId }) =>
          personId ? ({ kind: 'person', id: personId } as const) : null,
        ),
      ]}
      trailing={<EventButton event={event} />}
    >
      <AppText
        variant="small"
        tone={title === null ? 'muted' : 'ink'}
        numberOfLines={2}
        style={styles.title}
      >
        {title ?? NO_TITLE}
      </AppText>
      <AppText variant="small" tone="muted" style={styles.time}>
        {eventTimeLabel(event, zone, now)}
      </AppText>
      {shown.length > 0 || more > 0 ? <People shown={shown} more={more} /> : null}
    </Row>
  )
}

const NO_TITLE = 'No title'

function EventButton({ event }: { event: CalendarEvent }) {
  const { id, meetingId, joinUrl } = event
  const router = useRouter()
  const canRecord = useCanRecordHere()
  const title = event.title ?? NO_TITLE
  if (meetingId) return <RecapButton meetingId={meetingId} title={title} />
  if (!canRecord) return null
  return (
    <SmallButton
      label="Record"
      spoken={`Record ${title}`}
      onPress={() =>
        openRecorder(router, undefined, { calendarEventId: id, online: joinUrl !== null })
      }
    />
  )
}

function RecapButton({ meetingId, title }: { meetingId: string; title: string }) {
  const { open } = useRecordLink({ kind: 'recap', id: meetingId })
  return <SmallButton label="Open recap" spoken={`Open the recap of ${title}`} onPress={open} />
}

type SmallButtonProps = { label: string; spoken: string; onPress: () => void }

const SmallButton = ({ label, spoken, onPress }: SmallButtonProps) => (
  <Button
    label={label}
    size={useRowButtonSize()}
    block={false}
    accessibilityLabel={spoken}
    onPress={onPress}
  />
)

function People({ shown, more }: { shown: InvitedItem[]; more: number }) {
  return (
    <View style={styles.people}>
      {shown.map(({ key, label, personId }, index) => {
        const comma = index < shown.length - 1 || more > 0 ? ',' : ''
        return personId ? (
          <AttendeeLink key={key} personId={personId} label={label} comma={comma} />
        ) : (
          <AppText key={key} variant="small" tone="muted" numberOfLines={1} style={styles.person}>
            {label + comma}
          </AppText>
        )
      })}
      {more > 0 ? (
        <AppText variant="small" tone="muted">
          {`+${more} more`}
        </AppText>
      ) : null}
    </View>
  )
}

type AttendeeLinkProps = { personId: string; label: string; comma: string }

function AttendeeLink({ personId, label, comma }: AttendeeLinkProps) {
  const { compact } = useControlMetrics()
  const { open, current } = useRecordLink({ kind: 'person', id: personId })
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel={`${label}. Opens their page`}
      {...(current && Platform.OS === 'web' && { 'aria-current': 'page' })}
      dataSet={{ orvoRecord: recordKey({ kind: 'person', id: personId }) }}
      onPress={open}
      style={[styles.person, !compact && styles.touchLink]}
    >
      <AppText variant="small" tone="orvo" numberOfLines={1}>
        {label}
        <AppText variant="small" tone="muted">
          {comma}
        </AppText>
      </AppText>
    </PressArea>
  )
}

function useRecordLink(record: RecordReference) {
  const { current, mark } = usePaneOpener(record)
  const openRecord = useOpenRecord()
  return {
    current,
    open() {
      mark()
      openRecord(record)
    },
  }
}

const styles = StyleSheet.create({
  title: { fontWeight: '600' },
  time: { fontVariant: ['tabular-nums'] },
  people: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.xs },
  person: { maxWidth: '100%' },
  // The touch area reaches into the free space around the line.
  touchLink: {
    minWidth: hitSize,
    minHeight: hitSize,
    justifyContent: 'center',
    marginVertical: -10,
  },
})
