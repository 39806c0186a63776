import { useState } from 'react'
import { Modal, Platform, ScrollView, StyleSheet, View } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { api } from '@/foundations/api/functionReferences'
import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { useSettled } from '@/foundations/time/useSettled'
import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { PressArea } from '@/ui/controls/PressArea'
import { TextBox } from '@/ui/forms/TextBox'
import { WebDialog } from '@/ui/navigation/WebDialog'
import { Screen } from '@/ui/screen/Screen'
import { useStillOpen } from '@/ui/sheet/useStillOpen'
import { ErrorView } from '@/ui/states/ErrorView'
import { FailureLine } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { Icon } from '@/ui/text/Icon'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type PersonRef, toPersonRef } from './personRef'

export const peopleSheetTitle = 'Who are you with?'

export type PersonSheetProps = {
  visible: boolean
  selectedId: string | null
  onClose: () => void
  /** Null for "no one yet". */
  onChoose: (person: PersonRef | null) => void
  /** Opens the full form for a new person; without it that is not offered. */
  onAdd?: () => void
  title?: string
  allowNone?: boolean
  /** Marked as chosen beside `selectedId`. */
  chosenIds?: readonly string[]
}

/** Finds one of the user's people, or adds the name that was typed. */
export function PersonSheet(sheet: PersonSheetProps) {
  const { visible, onClose, title = peopleSheetTitle } = sheet
  // Kept here, so that the text is still there when the sheet opens again.
  const [typed, setTyped] = useState('')
  return (
    <Modal
      visible={visible}
      // A browser draws the dialog itself, over the page that stays visible behind it.
      transparent={Platform.OS === 'web'}
      presentationStyle={Platform.OS === 'web' ? undefined : 'pageSheet'}
      animationType={Platform.OS === 'web' ? 'fade' : 'slide'}
      onRequestClose={onClose}
      aria-label={title}
    >
      <WebDialog label={title} onClose={onClose}>
        <SafeAreaProvider>
          <PeopleToChoose {...sheet} title={title} typed={typed} onType={setTyped} />
        </SafeAreaProvider>
      </WebDialog>
    </Modal>
  )
}

type PeopleToChooseProps = PersonSheetProps & {
  title: string
  typed: string
  onType: (text: string) => void
}

function PeopleToChoose({
  visible,
  title,
  typed,
  onType,
  onClose,
  onChoose,
  onAdd,
  selectedId,
  chosenIds = [],
  allowNone = true,
}: PeopleToChooseProps) {
  const name = typed.trim()
  const search = useSettled(name)
  const people = useOrvoQuery(api.people.people.list, search ? { q: search } : {})
  const create = useApiMutation('createPerson', (backend, displayName: string) =>
    backend.createPerson({ displayName }),
  )
  const stillOpen = useStillOpen(visible)
  const listed = people.data?.items ?? []
  // Only once the list for exactly this name is known, so that nobody is added twice.
  const isNew =
    name !== '' &&
    search === name &&
    people.status === 'success' &&
    !listed.some((person) => person.displayName.toLowerCase() === name.toLowerCase())

  async function add() {
    const isStillAsked = stillOpen()
    const created = await create.mutate(name)
    if (!created || !isStillAsked()) return
    onType('')
    onChoose(toPersonRef(created))
  }

  return (
    <Screen scroll={false} edges={['top', 'bottom']}>
      <View style={styles.header}>
        <AppText variant="heading" accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
        <HeaderIconButton icon="xmark" fallback="✕" accessibilityLabel="Close" onPress={onClose} />
      </View>
      <TextBox
        value={typed}
        onChangeText={onType}
        placeholder="Type their name"
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="done"
        accessibilityLabel="Search people or type a new name"
      />
      {isNew ? (
        <Button
          label={`Add "${name}" as someone new`}
          variant="brand"
          icon="person.badge.plus"
          loading={create.state.status === 'running'}
          onPress={() => void add()}
        />
      ) : null}
      {create.state.status === 'error' ? (
        <FailureLine>{userMessageFor(create.state.error)}</FailureLine>
      ) : null}
      <ScrollView style={styles.list} keyboardShouldPersistTaps="handled">
        {people.status === 'loading' ? <LoadingView label="Loading people" /> : null}
        {people.status === 'error' && !people.data ? (
          <ErrorView
            title="Could not load people"
            error={people.error}
            onRetry={() => void people.reload()}
          />
        ) : null}
        {people.data && listed.length === 0 ? (
          <AppText variant="small" tone="muted" align="center" style={styles.nobody}>
            {search ? 'Nobody by that name yet.' : 'Nobody in your People list yet.'}
          </AppText>
        ) : null}
        {listed.map((person) => (
          <PersonRow
            key={person.id}
            person={person}
            isChosen={person.id === selectedId || chosenIds.includes(person.id)}
            onPress={() => onChoose(toPersonRef(person))}
          />
        ))}
        {name === '' && onAdd ? (
          <View style={styles.add}>
            <Button label="Add someone new" onPress={onAdd} />
          </View>
        ) : null}
      </ScrollView>
      {allowNone ? (
        <Button label="No one yet, decide later" variant="ghost" onPress={() => onChoose(null)} />
      ) : null}
    </Screen>
  )
}

type PersonRowProps = { person: PersonListItem; isChosen: boolean; onPress: () => void }

function PersonRow({ person, isChosen, onPress }: PersonRowProps) {
  const { colors } = useTheme()
  const { id, displayName, company, source } = person
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={isChosen ? `${displayName}, chosen` : displayName}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.row,
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      <Avatar name={displayName} id={id} size={36} />
      <View style={styles.texts}>
        <AppText variant="bodyStrong" numberOfLines={1}>
          {displayName}
        </AppText>
        {company ? (
          <AppText variant="small" tone="muted" numberOfLines={1}>
            {company}
          </AppText>
        ) : null}
      </View>
      {isChosen ? (
        <Icon name="checkmark.circle.fill" size={20} color={colors.orvo} fallback="✓" />
      ) : source === 'share_back' ? (
        <Chip label="from your card" tone="orvo" style={styles.chip} />
      ) : null}
    </PressArea>
  )
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1 },
  list: { flex: 1, marginHorizontal: -spacing.sm },
  add: { paddingHorizontal: spacing.sm, paddingVertical: spacing.md },
  nobody: { paddingVertical: spacing.lg },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  texts: { flex: 1, minWidth: 0 },
  chip: { alignSelf: 'center' },
})
