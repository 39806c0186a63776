import { memo } from 'react'
import { StyleSheet, View } from 'react-native'

import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { Chip } from '@/ui/controls/Chip'
import { ListRow } from '@/ui/lists/ListRow'
import { RowTitle } from '@/ui/lists/RowTitle'
import { SelectionMark } from '@/ui/lists/Selection'
import { useIsOpenInPane } from '@/ui/navigation/panes/splitPane'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { spacing } from '@/ui/theme/tokens'

import { personRowParts } from './personRowParts'

export type PersonRowProps = {
  item: PersonListItem
  zone: string
  now: Date
  /** The list is about to change: the row can be read, but not pressed. */
  stale: boolean
  /** Given while the list is selecting: the row is then a checkbox. */
  selection?: { selected: boolean; disabled: boolean; onToggle: () => void }
}

/** Drawn again only when its person has changed, and not with every news of the list. */
export const PersonRow = memo(function PersonRow(row: PersonRowProps) {
  const { item, zone, now, stale, selection } = row
  const record = { kind: 'person', id: item.id } as const
  const isOpen = useIsOpenInPane(record)
  const open = useOpenRecord()
  const { name, when, detail, chips, spoken } = personRowParts(item, zone, now)
  const avatar = <Avatar name={name} id={item.id} size={32} />
  const content = (
    <>
      <RowTitle title={name} when={when} />
      <View style={[styles.line, styles.wrapping]}>
        <AppText variant="small" tone="muted" numberOfLines={1} style={styles.detail}>
          {detail}
        </AppText>
        {chips.map((chip) => (
          <Chip key={chip.label} {...chip} style={styles.chip} />
        ))}
      </View>
    </>
  )

  if (stale) {
    return (
      <View
        accessible
        accessibilityLabel={spoken}
        accessibilityState={DISABLED}
        style={styles.stale}
      >
        <ListRow leading={avatar}>{content}</ListRow>
      </View>
    )
  }
  return (
    <ListRow
      leading={
        <>
          {selection ? <SelectionMark selected={selection.selected} /> : null}
          {avatar}
        </>
      }
      accessibilityLabel={spoken}
      accessibilityRole={selection ? 'checkbox' : 'button'}
      accessibilityState={
        selection && { checked: selection.selected, disabled: selection.disabled }
      }
      current={isOpen}
      selected={selection?.selected}
      disabled={selection?.disabled}
      onPress={selection ? selection.onToggle : () => open(record)}
    >
      {content}
    </ListRow>
  )
})

const DISABLED = { disabled: true }

const styles = StyleSheet.create({
  stale: { opacity: 0.45 },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wrapping: { flexWrap: 'wrap', rowGap: spacing.xxs },
  // Grows into the free room; chips that no longer fit go below.
  detail: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minWidth: 0 },
  chip: { alignSelf: 'center' },
})
