import { type ReactElement, type ReactNode, useEffect, useState } from 'react'
import { FlatList, type LayoutChangeEvent, Platform, StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { useContentColumn } from '../layout/useContentColumn'
import { HeaderRefresh } from '../navigation/header/HeaderRefresh'
import { ListHeaderRight } from '../navigation/header/ListHeaderRight'
import { RecordFab, ROOM_FOR_RECORD_FAB } from '../navigation/RecordFab'
import { usePullToRefresh } from '../screen/usePullToRefresh'
import { spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { SelectionBar, SelectionHeaderActions } from './Selection'

type ListSelection = {
  active: boolean
  deleting: boolean
  count: number
  allSelected: boolean
  begin: () => void
  end: () => void
  toggleAll: () => void
  deleteSelected: () => void
}

export type SelectableListProps<Entry> = {
  /** The plural word for what is listed, such as "meetings". */
  noun: string
  entries: readonly Entry[]
  children: (entry: Entry, index: number) => ReactElement
  selection: ListSelection
  canSelect: boolean
  /** What else the header offers while nothing is being selected. */
  headerControls: ReactNode
  above: ReactElement
  empty: ReactElement | null
  footer: ReactElement | null
  refreshing: boolean
  onRefresh: () => void
  /** Also called while the rows leave room below them; asks for no more than there is. */
  onEndReached: () => void
}

// So that the search field lines up with the title of the header.
const BESIDE_THE_SEARCH = spacing.sm + spacing.xs

/** A tab's long list: rows that can be selected and deleted, with the record button over them. */
export function SelectableList<Entry extends { key: string }>({
  noun,
  entries,
  children,
  selection,
  canSelect,
  headerControls,
  above,
  empty,
  footer,
  refreshing,
  onRefresh,
  onEndReached,
}: SelectableListProps<Entry>) {
  const { colors } = useTheme()
  const { wide, maximum } = useContentColumn('list')
  const pullToRefresh = usePullToRefresh(refreshing, onRefresh)
  const measure = useMoreWhileShort(entries.length, onEndReached)
  return (
    <View style={[styles.fill, { backgroundColor: colors.canvas }]}>
      <ListHeader noun={noun} canSelect={canSelect} onRefresh={onRefresh} selection={selection}>
        {headerControls}
      </ListHeader>
      <FlatList
        data={entries}
        keyExtractor={({ key }) => key}
        renderItem={({ item, index }) => children(item, index)}
        extraData={children}
        ListHeaderComponent={above}
        ListEmptyComponent={empty}
        ListFooterComponent={footer}
        initialNumToRender={32}
        windowSize={7}
        {...measure}
        onEndReached={onEndReached}
        onEndReachedThreshold={0.5}
        keyboardShouldPersistTaps="handled"
        // A browser would take the focus at every scroll event, also at the one of a list that grows shorter.
        keyboardDismissMode={Platform.OS === 'web' ? 'none' : 'on-drag'}
        contentInsetAdjustmentBehavior="automatic"
        refreshControl={pullToRefresh}
        contentContainerStyle={[
          styles.content,
          wide && [styles.column, { maxWidth: maximum + 2 * BESIDE_THE_SEARCH }],
          entries.length === 0 && styles.fullHeight,
        ]}
      />
      <SafeAreaView edges={['bottom']} style={styles.overList}>
        <View style={styles.atTheBottom}>
          {selection.active ? (
            <SelectionBar
              count={selection.count}
              deleting={selection.deleting}
              floating={wide}
              onDelete={selection.deleteSelected}
            />
          ) : (
            <RecordFab bottom={spacing.lg} />
          )}
        </View>
      </SafeAreaView>
    </View>
  )
}

/** Rows that do not fill the list are never scrolled to their end, so it asks for more by itself. */
function useMoreWhileShort(count: number, onEndReached: () => void) {
  const [height, setHeight] = useState(0)
  const [measured, setMeasured] = useState({ count: -1, height: 0 })
  // The height of earlier rows says nothing about the new ones, and a hidden list has none.
  const isShort = measured.count === count && measured.height > 0 && measured.height <= height
  useEffect(() => {
    if (isShort) onEndReached()
  })
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height),
    onContentSizeChange: (_width: number, contentHeight: number) =>
      setMeasured({ count, height: contentHeight }),
  }
}

type ListHeaderProps = Pick<
  SelectableListProps<never>,
  'noun' | 'canSelect' | 'selection' | 'onRefresh'
> & { children: ReactNode }

/** By itself, so that a letter typed into a search does not draw the page's header anew. */
function ListHeader({ noun, canSelect, selection, onRefresh, children }: ListHeaderProps) {
  const { active, allSelected, deleting, begin, end, toggleAll } = selection
  const controls = () => (
    <View style={styles.header}>
      <SelectionHeaderActions
        noun={noun}
        active={active}
        empty={!canSelect}
        allSelected={allSelected}
        busy={deleting}
        onBegin={begin}
        onEnd={end}
        onToggleAll={toggleAll}
      />
      {active ? null : <HeaderRefresh what={noun} onRefresh={onRefresh} />}
      {active ? null : children}
    </View>
  )
  return <ListHeaderRight render={controls} />
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center' },
  content: {
    paddingHorizontal: spacing.sm,
    paddingTop: spacing.xs,
    paddingBottom: ROOM_FOR_RECORD_FAB,
  },
  column: { width: '100%', alignSelf: 'center' },
  fullHeight: { flexGrow: 1 },
  overList: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  atTheBottom: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
})
