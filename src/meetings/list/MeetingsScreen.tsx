import { startTransition, useState } from 'react'
import { FlatList, Platform, RefreshControl, StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { MAC_WINDOW_WORDING } from '@/mac/window/macWindowWording'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { DeviceZoneNote } from '@/ui/controls/DeviceZoneNote'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { SelectionBar, SelectionHeaderActions } from '@/ui/lists/Selection'
import { HeaderRefresh } from '@/ui/navigation/HeaderRefresh'
import { ListHeaderRight } from '@/ui/navigation/ListHeaderRight'
import { RecordFab } from '@/ui/navigation/RecordFab'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { DayHeading } from './DayHeading'
import { IdentityFilters } from './IdentityFilters'
import type { MeetingListEntry } from './meetingDays'
import { MeetingRow } from './MeetingRow'
import { MEETINGS_EMPTY_BODY, MEETINGS_SEARCH } from './meetingsWording'
import { MoreFooter } from './MoreFooter'
import { SearchField } from './SearchField'
import { useMeetingSelection } from './useMeetingSelection'
import { type MeetingsList, useMeetingsList } from './useMeetingsList'

// The record button, its distance from the edge, and as much again above it.
const ROOM_FOR_RECORD_BUTTON = 56 + 2 * spacing.lg

export function MeetingsScreen() {
  const { colors } = useTheme()
  const { wide, maximum } = useContentColumn('list')
  const list = useMeetingsList()
  const { pages, entries, searching, userZone } = list
  const selection = useMeetingSelection(list.shown)

  function entryView({ item, index }: { item: MeetingListEntry; index: number }) {
    if (item.kind === 'day') return <DayHeading label={item.label} first={index === 0} />
    const { meeting } = item
    return (
      <MeetingRow
        meeting={meeting}
        zone={userZone.zone}
        now={list.now}
        grouped
        showPeople
        identityLabel={list.identityLabelOf(meeting)}
        selection={
          selection.active
            ? {
                selected: selection.isSelected(meeting.id),
                disabled: selection.deleting,
                onToggle: () => selection.toggle(meeting.id),
              }
            : undefined
        }
      />
    )
  }

  return (
    <View style={[styles.fill, { backgroundColor: colors.canvas }]}>
      <HeaderControls
        selection={selection}
        empty={list.shown.length === 0}
        onRefresh={list.refresh}
      />
      <FlatList
        data={entries}
        keyExtractor={keyOf}
        renderItem={entryView}
        extraData={selection}
        ListHeaderComponent={<AboveTheRows list={list} />}
        ListEmptyComponent={<NoRows list={list} />}
        ListFooterComponent={
          list.ready ? (
            <MoreFooter more={pages} searched={searching ? list.loadedCount : null} />
          ) : null
        }
        initialNumToRender={32}
        onEndReached={list.reachedEnd}
        onEndReachedThreshold={0.5}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentInsetAdjustmentBehavior="automatic"
        refreshControl={
          Platform.OS === 'web' ? undefined : (
            <RefreshControl
              refreshing={pages.first.refreshing}
              onRefresh={list.refresh}
              tintColor={colors.muted}
            />
          )
        }
        contentContainerStyle={[
          styles.content,
          wide && [styles.column, { maxWidth: maximum }],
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

const keyOf = ({ key }: MeetingListEntry) => key

type HeaderControlsProps = {
  selection: ReturnType<typeof useMeetingSelection>
  empty: boolean
  onRefresh: () => void
}

function HeaderControls({ selection, empty, onRefresh }: HeaderControlsProps) {
  const { active, allSelected, deleting, begin, end, toggleAll } = selection
  const controls = () => (
    <View style={styles.headerControls}>
      <SelectionHeaderActions
        noun="meetings"
        active={active}
        empty={empty}
        allSelected={allSelected}
        busy={deleting}
        onBegin={begin}
        onEnd={end}
        onToggleAll={toggleAll}
      />
      {active ? null : <HeaderRefresh what="meetings" onRefresh={onRefresh} />}
      {active ? null : renderHeaderAccount()}
    </View>
  )
  return <ListHeaderRight render={controls} />
}

function AboveTheRows({ list }: { list: MeetingsList }) {
  const { first } = list.pages
  return (
    <View style={styles.aboveRows}>
      {list.loadedCount > 0 || list.searching ? (
        <ListSearch query={list.query} onSearch={list.setQuery} />
      ) : null}
      <IdentityFilters selectedId={list.identity?.id} onSelect={list.setIdentityId} />
      {first.status === 'error' && first.data ? <StaleNotice error={first.error} /> : null}
      <DeviceZoneNote userZone={list.userZone} />
      <PendingUploadsBanner />
    </View>
  )
}

/** Keeps the text by itself: a letter is drawn at once, however many rows then have to follow it. */
function ListSearch({ query, onSearch }: { query: string; onSearch: (query: string) => void }) {
  const [text, setText] = useState(query)
  return (
    <SearchField
      value={text}
      onChangeText={(next) => {
        setText(next)
        startTransition(() => onSearch(next))
      }}
      placeholder={MEETINGS_SEARCH.placeholder}
      accessibilityLabel={MEETINGS_SEARCH.label}
    />
  )
}

function NoRows({ list }: { list: MeetingsList }) {
  const canRecord = useCanRecordHere()
  const { first } = list.pages
  if (first.status === 'error' && !first.data) {
    return (
      <ErrorView
        title="Could not load meetings"
        error={first.error}
        onRetry={() => void first.reload()}
      />
    )
  }
  if (!list.ready) return <LoadingView label="Loading meetings" />
  if (list.searching && list.loadedCount > 0) {
    return <EmptyView title={MEETINGS_SEARCH.none(list.query)} />
  }
  return (
    <EmptyView
      title={list.identity ? `Nothing under ${list.identity.label} yet.` : 'No meetings yet'}
      body={canRecord ? MEETINGS_EMPTY_BODY : MAC_WINDOW_WORDING.meetingsEmpty}
    />
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: {
    paddingHorizontal: spacing.sm,
    paddingTop: spacing.xs,
    paddingBottom: ROOM_FOR_RECORD_BUTTON,
  },
  column: { width: '100%', alignSelf: 'center' },
  fullHeight: { flexGrow: 1 },
  aboveRows: { gap: spacing.sm, paddingHorizontal: spacing.xs, paddingBottom: spacing.sm },
  headerControls: { flexDirection: 'row', alignItems: 'center' },
  overList: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  atTheBottom: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
})
