import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ActionItem, Recap } from '@/foundations/api/meetingRecords'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type Candidate, matchOwner } from './actionItemOwners'
import { ActionItemRow } from './ActionItemRow'
import {
  type ActionItemKey,
  displayOrder,
  findItem,
  itemKey,
  keyString,
  openCount,
} from './actionItems'
import { DueDateSheet } from './DueDateSheet'
import { showOwnerMenu } from './showOwnerMenu'
import { useActionItemEdits } from './useActionItemEdits'
import { useSettlingOrder } from './useSettlingOrder'

export type ActionItemListProps = {
  meetingId: string
  recap: Recap
  /** The account's owner; null without a name. */
  user: Candidate | null
  /** The meeting's people. */
  people: readonly Candidate[]
  /** The calendar date where the account lives. */
  today: string
}

/** Who does what after a team meeting: to tick off, hand on and date. */
export function ActionItemList({ meetingId, recap, user, people, today }: ActionItemListProps) {
  const { colors } = useTheme()
  const { items, saving, error, change, reportGone } = useActionItemEdits(meetingId, recap)
  const { frozen, hold } = useSettlingOrder()
  const dated = useDateTarget(items, reportGone)

  const rows = displayOrder(items, frozen).map(({ item, index }) => {
    const key = itemKey(items, index)
    return { item, key, name: keyString(key) }
  })
  const status = saving ? 'Saving…' : progressOf(items)
  return (
    <View style={[styles.box, { backgroundColor: colors.panel }]}>
      <View style={styles.header}>
        <AppText variant="label" accessibilityRole="header">
          Action items
        </AppText>
        <AppText variant="caption" tone="muted" accessibilityLiveRegion="polite">
          {status}
        </AppText>
      </View>
      {rows.length === 0 ? (
        <AppText tone="muted">No action items recorded.</AppText>
      ) : (
        <View role="list">
          {rows.map(({ item, key, name }, place) => (
            <ActionItemRow
              key={name}
              item={item}
              isFirst={place === 0}
              today={today}
              owner={matchOwner(item.owner, user, people)}
              onTick={() => {
                hold(rows.map((row) => row.name))
                change(key, { kind: 'done', done: !item.done })
              }}
              onOwner={() =>
                showOwnerMenu({ item, items, user, people }, (owner) =>
                  change(key, { kind: 'owner', owner }),
                )
              }
              onDate={() => dated.open(key)}
            />
          ))}
        </View>
      )}
      {error ? <FailureNote>{error}</FailureNote> : null}
      {dated.target && dated.item ? (
        <DueDateSheet
          task={dated.item.task}
          dueDate={dated.item.dueDate ?? null}
          today={today}
          onChoose={(dueDate) => change(dated.target!, { kind: 'dueDate', dueDate })}
          onClose={dated.close}
        />
      ) : null}
    </View>
  )
}

function progressOf(items: readonly ActionItem[]): string {
  const open = openCount(items)
  const done = items.length - open
  if (items.length === 0) return ''
  return done > 0 ? `${done} of ${items.length} done` : `${open} open`
}

/** The item whose date is being chosen. It may leave the list meanwhile. */
function useDateTarget(items: readonly ActionItem[], onGone: () => void) {
  const [target, setTarget] = useState<ActionItemKey | null>(null)
  const [lost, setLost] = useState<ActionItemKey | null>(null)
  const item = target ? items[findItem(items, target)] : undefined
  if (target && !item) {
    setTarget(null)
    setLost(target)
  }
  useEffect(() => {
    if (lost) onGone()
  }, [lost, onGone])
  return { target, item, open: setTarget, close: () => setTarget(null) }
}

const styles = StyleSheet.create({
  box: { borderRadius: radius.lg, padding: spacing.md, gap: spacing.sm },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
  },
})
