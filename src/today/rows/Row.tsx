import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { RowMarks } from '@/ui/lists/ListRow'
import { OpenerRow, useOpenerRow } from '@/ui/navigation/panes/paneOpener'
import { useSplitPane } from '@/ui/navigation/panes/splitPane'
import { todayRowData } from '@/ui/navigation/panes/todayRow'
import { useRecordFabReserve } from '@/ui/navigation/RecordFab'
import { type RecordReference, sameRecord } from '@/ui/navigation/records'
import { FailureNote } from '@/ui/states/Failure'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { TODAY_INSET } from '../TodayPage'

type RowProps = {
  /** What the row stands for. It is marked while the pane beside the list shows one of them. */
  records: readonly (RecordReference | null)[]
  leading?: ReactNode
  trailing?: ReactNode
  children: ReactNode
}

/** The frame of every row on Today. */
export function Row({ records, leading, trailing, children }: RowProps) {
  const { colors } = useTheme()
  const { record } = useSplitPane()
  const { id, openedFromInside } = useOpenerRow()
  const isOpen = openedFromInside || records.some((own) => sameRecord(own, record))
  return (
    <OpenerRow id={id}>
      <View
        {...todayRowData(
          id,
          records.filter((own) => own !== null),
        )}
        style={[styles.row, isOpen && { backgroundColor: colors.selected }]}
      >
        <RowMarks current={isOpen} />
        {leading}
        <View style={styles.lines}>{children}</View>
        {trailing}
      </View>
    </OpenerRow>
  )
}

/** A row's buttons. They keep clear of the floating record button. */
export function Actions({ children }: { children: ReactNode }) {
  const reserve = useRecordFabReserve()
  return <View style={[styles.actions, reserve]}>{children}</View>
}

type RowErrorProps = {
  error: unknown
  /** Completes "Could not …". */
  what: string
}

export const RowError = ({ error, what }: RowErrorProps) => (
  <FailureNote>{`Could not ${what}. ${userMessageFor(error)}`}</FailureNote>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 10,
    paddingHorizontal: TODAY_INSET,
    paddingVertical: 12,
    borderRadius: radius.sm,
  },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.sm,
    marginTop: spacing.sm,
  },
})
