import { useEffect, useRef, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import type { OpenPromiseItem, PromiseStatus } from '@/foundations/api/meetingRecords'
import {
  fromMeeting,
  isOverdue,
  promiseDue,
  promiseLine,
  promiseSpoken,
} from '@/foundations/words/promiseWords'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { TickIcon } from '@/ui/controls/TickIcon'
import { isFocusLost } from '@/ui/focus/elements'
import { moveFocus } from '@/ui/focus/moveFocus'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics, useRowButtonSize } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { ClosedStatus } from '../promises/promiseList'
import { TODAY_INSET } from '../TodayPage'
import { FoldLine } from './FoldLine'
import { MeetingLink } from './links'
import { Row } from './Row'

type PromiseRowProps = {
  row: OpenPromiseItem
  today: string
  zone: string
  now: Date
  closed: ClosedStatus | null
  /** Settles when the change is over, whatever came of it. */
  onChange: (row: OpenPromiseItem, status: PromiseStatus) => Promise<unknown>
}

export function PromiseRow({ row, today, zone, now, closed, onChange }: PromiseRowProps) {
  const [busy, setBusy] = useState(false)
  const personName = row.person?.displayName ?? null
  const line = promiseLine(row, personName)
  const overdue = isOverdue(row.dueDate, today)

  async function change(status: PromiseStatus) {
    setBusy(true)
    await onChange(row, status)
    setBusy(false)
  }

  return (
    <Row
      records={[{ kind: 'recap', id: row.meeting.id }]}
      leading={
        <Tick
          isTicked={closed === 'done'}
          disabled={busy || closed === 'dropped'}
          label={
            closed === 'done'
              ? `Done: ${line}. Tap to open it again`
              : `Mark done: ${promiseSpoken(row, today)}`
          }
          onPress={() => void change(closed === 'done' ? 'open' : 'done')}
        />
      }
      trailing={
        closed === null ? (
          <More line={line} disabled={busy} onRemove={() => void change('dropped')} />
        ) : null
      }
    >
      <AppText
        variant="small"
        tone={closed ? 'muted' : 'ink'}
        style={[styles.besideMore, closed && styles.closed]}
      >
        {line}
      </AppText>
      <View>
        <AppText variant="small" tone={overdue && closed !== 'dropped' ? 'bad' : 'muted'}>
          {closed === 'dropped'
            ? 'Removed'
            : closed === 'done'
              ? 'Done'
              : promiseDue(row.dueDate, today)}
        </AppText>
        {closed === 'dropped' ? (
          <Undo line={line} disabled={busy} onPress={() => void change('open')} />
        ) : null}
      </View>
      <MeetingLink
        meetingId={row.meeting.id}
        label={fromMeeting(row.meeting, personName, zone, now)}
        quiet
      />
    </Row>
  )
}

type TickProps = { isTicked: boolean; disabled: boolean; label: string; onPress: () => void }

function Tick({ isTicked, disabled, label, onPress }: TickProps) {
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      accessibilityState={{ checked: isTicked, disabled }}
      disabled={disabled}
      hitSlop={compact ? 6 : undefined}
      onPress={onPress}
      style={({ pressed }) => [!compact && styles.touchTick, pressed && styles.pressed]}
    >
      <TickIcon done={isTicked} size={compact ? 18 : 22} />
    </PressArea>
  )
}

type UndoProps = { line: string; disabled: boolean; onPress: () => void }

function Undo({ line, disabled, onPress }: UndoProps) {
  const button = useRef<View>(null)
  useEffect(() => {
    // The control that led here has gone, and this one stays for a few seconds only.
    const isLost = Platform.OS !== 'web' || isFocusLost(document)
    if (!disabled && isLost && button.current) moveFocus(button.current)
  }, [disabled])
  return (
    <View style={styles.undo}>
      <Button
        ref={button}
        label="Undo"
        variant="ghost"
        size={useRowButtonSize()}
        block={false}
        disabled={disabled}
        accessibilityLabel={`Undo remove: ${line}`}
        onPress={onPress}
      />
    </View>
  )
}

type MoreProps = { line: string; disabled: boolean; onRemove: () => void }

function More({ line, disabled, onRemove }: MoreProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={`More for: ${line}`}
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={compact ? 4 : { top: 12, bottom: 12, left: 10, right: 10 }}
      onPress={() =>
        showActionMenu([{ label: 'Remove', destructive: true, onPress: onRemove }], line)
      }
      style={({ pressed, hovered }) => [
        styles.more,
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      <Icon name="ellipsis" size={16} color={colors.muted} fallback="…" />
    </PressArea>
  )
}

type AllPromisesRowProps = { total: number; expanded: boolean; onPress: () => void }

export const AllPromisesRow = ({ total, expanded, onPress }: AllPromisesRowProps) => (
  <FoldLine
    label={expanded ? 'Show only what is due soon' : `All promises (${total})`}
    expanded={expanded}
    onPress={onPress}
  />
)

const MORE_WIDTH = 24

const styles = StyleSheet.create({
  touchTick: {
    width: hitSize,
    height: hitSize,
    // The circle stands where the row's first line does; the area around it only answers touches.
    margin: -(hitSize - 22) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
  closed: { textDecorationLine: 'line-through' },
  // Also without the control: a text that wrapped anew would move the rows below.
  besideMore: { paddingRight: MORE_WIDTH + spacing.sm },
  // It stands over the row's right end, so that the row keeps its height.
  undo: { position: 'absolute', top: 0, right: 0, bottom: 0, justifyContent: 'center' },
  more: {
    position: 'absolute',
    top: 12,
    right: TODAY_INSET,
    width: MORE_WIDTH,
    height: 20,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
