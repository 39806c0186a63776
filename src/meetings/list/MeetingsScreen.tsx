import { startTransition, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { MAC_WINDOW_WORDING } from '@/mac/window/macWindowWording'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { DeviceZoneNote } from '@/ui/controls/DeviceZoneNote'
import { SearchField } from '@/ui/forms/SearchField'
import { IdentityFilters } from '@/ui/lists/IdentityFilters'
import { ListHeading } from '@/ui/lists/ListHeading'
import { MoreFooter } from '@/ui/lists/MoreFooter'
import { SelectableList } from '@/ui/lists/SelectableList'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { spacing } from '@/ui/theme/tokens'

import { MeetingRow } from './MeetingRow'
import { MEETINGS_EMPTY_BODY, MEETINGS_SEARCH } from './meetingsWording'
import { OlderMeetings } from './OlderMeetings'
import { useMeetingSelection } from './useMeetingSelection'
import { type MeetingsList, useMeetingsList } from './useMeetingsList'

export function MeetingsScreen() {
  const list = useMeetingsList()
  const { pages, entries, userZone } = list
  const selection = useMeetingSelection(list.shown)
  return (
    <SelectableList
      noun="meetings"
      entries={entries}
      selection={selection}
      canSelect={list.shown.length > 0}
      headerControls={renderHeaderAccount()}
      above={<AboveTheRows list={list} />}
      empty={<NoRows list={list} />}
      footer={list.ready && !list.isStillSearching ? <BelowTheRows list={list} /> : null}
      refreshing={pages.first.refreshing}
      onRefresh={list.refresh}
      onEndReached={list.reachedEnd}
    >
      {(entry, index) =>
        entry.kind === 'day' ? (
          <ListHeading label={entry.label} first={index === 0} />
        ) : (
          <MeetingRow
            meeting={entry.meeting}
            zone={userZone.zone}
            now={list.now}
            grouped
            showPeople
            identityLabel={list.identityLabelOf(entry.meeting)}
            selection={
              selection.active
                ? {
                    selected: selection.isSelected(entry.meeting.id),
                    disabled: selection.deleting,
                    onToggle: () => selection.toggle(entry.meeting.id),
                  }
                : undefined
            }
          />
        )
      }
    </SelectableList>
  )
}

function AboveTheRows({ list }: { list: MeetingsList }) {
  const { first } = list.pages
  return (
    <View style={styles.aboveRows}>
      {list.canSearch ? <ListSearch query={list.query} onSearch={list.setQuery} /> : null}
      <IdentityFilters selectedId={list.identity?.id} onSelect={list.setIdentityId} />
      {first.status === 'error' && first.data ? <StaleNotice error={first.error} /> : null}
      <DeviceZoneNote userZone={list.userZone} />
      <PendingUploadsBanner />
    </View>
  )
}

function BelowTheRows({ list: { pages, searching, loadedCount } }: { list: MeetingsList }) {
  const canLookFurther = searching && pages.hasMore && !pages.error && !pages.loading
  return canLookFurther ? (
    <OlderMeetings searched={loadedCount} onSearchOlder={pages.loadMore} />
  ) : (
    <MoreFooter noun="meetings" more={pages} />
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
  if (!list.ready || list.isStillSearching) return <LoadingView label="Loading meetings" />
  // The foot of the list tells what went wrong.
  if (list.loadedCount === 0 && list.pages.error) return null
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
  aboveRows: { gap: spacing.sm, paddingHorizontal: spacing.xs, paddingBottom: spacing.sm },
})
