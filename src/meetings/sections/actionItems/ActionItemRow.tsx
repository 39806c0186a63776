import { StyleSheet, View } from 'react-native'

import type { ActionItem } from '@/foundations/api/meetingRecords'
import { describeDueDate } from '@/foundations/words/nextStepWords'
import { TickBox } from '@/ui/controls/TickBox'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { AppText, type TextTone } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing, typography } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { OwnerMatch } from './actionItemOwners'
import { Pill } from './Pill'

export type ActionItemRowProps = {
  item: ActionItem
  isFirst: boolean
  today: string
  /** Whom the owner's name means, if that is known. */
  owner: OwnerMatch | null
  onTick: () => void
  onOwner: () => void
  onDate: () => void
}

/** What is dated and not done stands among the reminders of the user's devices. */
export const hasReminder = ({ done, dueDate }: ActionItem, today: string): boolean =>
  Boolean(dueDate && !done && dueDate >= today)

export function ActionItemRow(props: ActionItemRowProps) {
  const { item, isFirst, today, owner, onTick, onOwner, onDate } = props
  const { colors } = useTheme()
  const done = item.done === true
  return (
    <View
      role="listitem"
      style={[styles.row, !isFirst && [styles.divided, { borderTopColor: colors.line }]]}
    >
      <TickBox
        done={done}
        label={`${done ? 'Done' : 'Mark done'}: ${item.task}`}
        onPress={onTick}
      />
      <View style={styles.body}>
        <AppText tone={done ? 'muted' : 'ink'} style={done && styles.done}>
          {item.task}
        </AppText>
        <View style={styles.pills}>
          <OwnerPill item={item} match={owner} onPress={onOwner} />
          <DuePill item={item} today={today} onPress={onDate} />
        </View>
      </View>
    </View>
  )
}

type OwnerPillProps = { item: ActionItem; match: OwnerMatch | null; onPress: () => void }

function OwnerPill({ item, match, onPress }: OwnerPillProps) {
  const { colors } = useTheme()
  const done = item.done === true
  const name = item.owner?.trim()
  if (!name) {
    return (
      <Pill
        dashed
        muted={done}
        accessibilityLabel={`Assign an owner to: ${item.task}`}
        onPress={onPress}
      >
        <Icon name="person.badge.plus" size={15} color={colors.orvo} fallback="+" />
        <PillLabel tone="orvo">Assign</PillLabel>
      </Pill>
    )
  }
  const owner = match?.kind === 'user' ? `${name} (you)` : name
  return (
    <Pill muted={done} accessibilityLabel={`Owner: ${owner}. Change the owner`} onPress={onPress}>
      <Avatar name={match?.displayName ?? name} id={match?.id} size={20} />
      <PillLabel tone={done ? 'muted' : 'inkSoft'}>{owner}</PillLabel>
    </Pill>
  )
}

type DuePillProps = { item: ActionItem; today: string; onPress: () => void }

function DuePill({ item, today, onPress }: DuePillProps) {
  const { colors } = useTheme()
  const { task, dueDate } = item
  const done = item.done === true
  const overdue = Boolean(dueDate && !done && dueDate < today)
  const rings = hasReminder(item, today)
  const label = dueDate ? describeDueDate(dueDate, today) : 'Add date'
  const state = `${overdue ? ', overdue' : ''}${rings ? ', in Reminders' : ''}`
  const iconColor = overdue ? colors.badText : dueDate ? colors.inkSoft : colors.muted
  return (
    <Pill
      dashed={!dueDate}
      muted={done}
      accessibilityLabel={
        dueDate ? `Due ${label}${state}. Change the date` : `Add a due date to: ${task}`
      }
      onPress={onPress}
    >
      <Icon name={rings ? 'bell.fill' : 'calendar'} size={14} color={iconColor} fallback="" />
      <PillLabel tone={overdue ? 'bad' : dueDate && !done ? 'inkSoft' : 'muted'}>{label}</PillLabel>
    </Pill>
  )
}

const PillLabel = ({ tone, children }: { tone: TextTone; children: string }) => (
  <AppText variant="small" tone={tone} numberOfLines={1} style={styles.pillLabel}>
    {children}
  </AppText>
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', paddingBottom: spacing.md },
  divided: { borderTopWidth: StyleSheet.hairlineWidth },
  body: {
    flex: 1,
    minWidth: 0,
    maxWidth: TEXT_MEASURE,
    gap: spacing.sm,
    paddingTop: (hitSize - typography.body.lineHeight) / 2,
  },
  done: { textDecorationLine: 'line-through' },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pillLabel: { flexShrink: 1 },
})
