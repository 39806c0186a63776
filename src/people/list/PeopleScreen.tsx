import { useRouter } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { ReminderHealthBanner } from '@/reminders/ReminderHealthBanner'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { Button } from '@/ui/controls/Button'
import { DeviceZoneNote } from '@/ui/controls/DeviceZoneNote'
import { SearchField } from '@/ui/forms/SearchField'
import { IdentityFilters } from '@/ui/lists/IdentityFilters'
import { ListHeading } from '@/ui/lists/ListHeading'
import { MoreFooter } from '@/ui/lists/MoreFooter'
import { SelectableList } from '@/ui/lists/SelectableList'
import { useIsListOnScreen } from '@/ui/navigation/panes/splitPane'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { spacing } from '@/ui/theme/tokens'

import { useAddPersonFlow } from '../picker/addPersonFlow'
import { useClearNewPeopleBadge } from './newPeople'
import { PEOPLE_WORDING } from './peopleWording'
import { PersonRow } from './PersonRow'
import { type PeopleList, usePeopleList } from './usePeopleList'
import { usePeopleSelection } from './usePeopleSelection'

export function PeopleScreen() {
  const list = usePeopleList()
  const { entries, pages, userZone, now, isCurrent, text } = list
  const isOnScreen = useIsListOnScreen()
  const selection = usePeopleSelection(list, isOnScreen)
  const addPerson = useAddPerson()
  useClearNewPeopleBadge(isOnScreen && isCurrent && text.trim() === '')

  return (
    <SelectableList
      noun="people"
      entries={entries}
      selection={selection}
      canSelect={isCurrent && entries.length > 0}
      headerControls={
        <>
          <Button
            label="Add"
            icon="person.badge.plus"
            variant="ghost"
            block={false}
            accessibilityLabel="Add a person"
            onPress={addPerson}
          />
          {renderHeaderAccount()}
        </>
      }
      above={<AboveTheRows list={list} />}
      empty={<NoRows list={list} onAdd={addPerson} />}
      footer={
        list.ready && !list.isStillSearching ? <MoreFooter noun="people" more={pages} /> : null
      }
      refreshing={pages.first.refreshing}
      onRefresh={list.refresh}
      onEndReached={list.reachedEnd}
    >
      {(entry, index) =>
        entry.kind === 'heading' ? (
          <ListHeading label={entry.label} first={index === 0} />
        ) : (
          <PersonRow
            item={entry.person}
            zone={userZone.zone}
            now={now}
            stale={!isCurrent}
            selection={
              selection.active
                ? {
                    selected: selection.isSelected(entry.person.id),
                    disabled: selection.deleting,
                    onToggle: () => selection.toggle(entry.person.id),
                  }
                : undefined
            }
          />
        )
      }
    </SelectableList>
  )
}

function useAddPerson() {
  const router = useRouter()
  const flow = useAddPersonFlow()
  return () => {
    flow.begin()
    router.push('/people/add')
  }
}

function AboveTheRows({ list }: { list: PeopleList }) {
  const { text, setText, entries, identity, setIdentityId, pages, userZone } = list
  const [hasSearch, setHasSearch] = useState(false)
  // Once there, it stays: a box that goes away under the fingers takes the keyboard along.
  if (!hasSearch && (entries.length > 0 || text !== '')) setHasSearch(true)
  return (
    <View style={styles.above}>
      {hasSearch ? (
        <SearchField
          value={text}
          onChangeText={setText}
          placeholder={PEOPLE_WORDING.searchPlaceholder}
          accessibilityLabel={PEOPLE_WORDING.searchLabel}
          refocuses
        />
      ) : null}
      <IdentityFilters selectedId={identity?.id} onSelect={setIdentityId} />
      {pages.first.status === 'error' && pages.first.data ? (
        <StaleNotice error={pages.first.error} />
      ) : null}
      <DeviceZoneNote userZone={userZone} />
      <ReminderHealthBanner />
      <PendingUploadsBanner />
    </View>
  )
}

function NoRows({ list, onAdd }: { list: PeopleList; onAdd: () => void }) {
  const { pages, ready, isCurrent, isStillSearching, text, identity } = list
  const { first } = pages
  if (first.status === 'error' && !first.data) {
    return (
      <ErrorView
        title="Could not load people"
        error={first.error}
        onRetry={() => void first.reload()}
      />
    )
  }
  if (!ready || !isCurrent || isStillSearching) return <LoadingView label="Loading people" />
  // The foot of the list tells what went wrong.
  if (pages.error) return null
  if (text.trim()) return <EmptyView title={PEOPLE_WORDING.none(text)} />
  return (
    <EmptyView
      title={identity ? `Nothing under ${identity.label} yet.` : 'No one yet'}
      body="Add someone, share your card, or record a conversation."
      action={<Button label="Add a person" onPress={onAdd} />}
    />
  )
}

const styles = StyleSheet.create({
  above: { gap: spacing.sm, paddingHorizontal: spacing.xs, paddingBottom: spacing.sm },
})
