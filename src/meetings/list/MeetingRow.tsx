import { memo } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { MEETING_ICONS } from '@/foundations/words/meetingWords'
import { Chip } from '@/ui/controls/Chip'
import { ListRow } from '@/ui/lists/ListRow'
import { RowTitle } from '@/ui/lists/RowTitle'
import { SelectionMark } from '@/ui/lists/Selection'
import { useIsOpenInPane } from '@/ui/navigation/panes/splitPane'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  meetingRowParts,
  meetingRowStatus,
  type MeetingRowLook,
  spokenMeetingRow,
} from './meetingRowText'

const ICON_COLUMN = 20

/** Where the text of a row begins, so that dividers and other rows can line up with it. */
export const ROW_TEXT_INSET = ICON_COLUMN + spacing.md

export type MeetingRowProps = MeetingRowLook & {
  meeting: MeetingListItem
  /** Given while the list is selecting: the row is then a checkbox. */
  selection?: { selected: boolean; disabled: boolean; onToggle: () => void }
}

// A long list draws a row again only once its own meeting has changed.
export const MeetingRow = memo(function MeetingRow({
  meeting,
  selection,
  ...look
}: MeetingRowProps) {
  const { colors } = useTheme()
  const record = { kind: 'recap', id: meeting.id } as const
  const isOpen = useIsOpenInPane(record)
  const open = useOpenRecord()
  const { title, when, detail, tag } = meetingRowParts(meeting, look)
  const status = meetingRowStatus(meeting)
  const spoken = spokenMeetingRow(meeting, look)
  const role = selection
    ? ({
        accessibilityRole: 'checkbox',
        accessibilityLabel: spoken,
        accessibilityState: { checked: selection.selected, disabled: selection.disabled },
      } as const)
    : { accessibilityLabel: `${spoken}. Opens the meeting` }

  return (
    <ListRow
      {...role}
      leading={
        <>
          {selection ? <SelectionMark selected={selection.selected} /> : null}
          <View style={styles.icon}>
            <Icon
              name={MEETING_ICONS[meeting.source]}
              size={16}
              color={isOpen ? colors.orvo : colors.muted}
            />
          </View>
        </>
      }
      current={isOpen}
      selected={selection?.selected}
      disabled={selection?.disabled}
      onPress={selection ? selection.onToggle : () => open(record)}
    >
      <RowTitle title={title} when={when} />
      <View style={styles.line}>
        <AppText variant="small" tone="muted" numberOfLines={1} style={styles.wide}>
          {detail}
        </AppText>
        {tag ? (
          <AppText variant="caption" tone="muted" numberOfLines={1} style={styles.tag}>
            {tag}
          </AppText>
        ) : null}
        {status ? <Chip {...status} style={styles.status} /> : null}
      </View>
    </ListRow>
  )
})

const styles = StyleSheet.create({
  icon: { width: ICON_COLUMN, alignItems: 'center', alignSelf: 'flex-start', marginTop: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wide: { flex: 1, minWidth: 0 },
  // A long label gives way before the status does.
  tag: { maxWidth: '40%', flexShrink: 1 },
  status: { alignSelf: 'center', flexShrink: 0 },
})
