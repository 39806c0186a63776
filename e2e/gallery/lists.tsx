import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { ListDivider, ListRow } from '@/ui/lists/ListRow'
import { Panel, PanelStack, SurfaceProvider } from '@/ui/lists/Panel'
import { SelectionBar, SelectionHeaderActions, SelectionMark } from '@/ui/lists/Selection'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { Icon } from '@/ui/text/Icon'
import { useTheme } from '@/ui/theme/useTheme'

import { GalleryPage, Specimen } from '../galleryPage'

const PEOPLE = [
  { id: 'p1', name: 'Mara Lindqvist', met: 'Met on Tuesday · 3 meetings' },
  { id: 'p2', name: 'Jonas Okafor', met: 'Met yesterday' },
  {
    id: 'p3',
    name: 'Anneliese von Hohenberg-Wittenstein und Partner',
    met: 'Met at the spring gathering of the neighbourhood association · 12 meetings',
  },
]

function Person({ name, met }: { name: string; met: string }) {
  return (
    <>
      <AppText variant="bodyStrong" numberOfLines={1}>
        {name}
      </AppText>
      <AppText variant="small" tone="muted" numberOfLines={1}>
        {met}
      </AppText>
    </>
  )
}

const lines = (count: number) =>
  Array.from({ length: count }, (_, index) => (
    <AppText key={index} variant="small">
      The garden plan is agreed, and Mara brings the drawings on Friday.
    </AppText>
  ))

export default function ListsPage() {
  const { colors } = useTheme()
  const [opened, setOpened] = useState('nobody')
  return (
    <GalleryPage title="Lists">
      <Specimen title="Rows on the page">
        <View>
          {PEOPLE.map((person, index) => (
            <View key={person.id}>
              {index > 0 ? <ListDivider inset={52} /> : null}
              <ListRow
                leading={<Avatar name={person.name} id={person.id} />}
                current={index === 1}
                accessibilityLabel={person.name}
                onPress={() => setOpened(person.name)}
              >
                <Person {...person} />
              </ListRow>
            </View>
          ))}
          <ListRow disabled onPress={() => setOpened('a disabled row')}>
            <AppText tone="muted">A disabled row</AppText>
          </ListRow>
        </View>
        <AppText variant="small" tone="muted">{`Opened ${opened}`}</AppText>
      </Specimen>
      <Specimen title="Rows in a panel">
        <Panel rows>
          <ListRow grouped trailing={<AppText tone="muted">English</AppText>} onPress={() => {}}>
            <AppText>Language</AppText>
          </ListRow>
          <ListRow
            grouped
            onPress={() => setOpened('the Mac')}
            trailing={
              <HeaderIconButton
                icon="trash"
                accessibilityLabel="Unlink this Mac"
                onPress={() => setOpened('the bin')}
              />
            }
          >
            <AppText>Studio Mac</AppText>
          </ListRow>
          <ListRow grouped trailing={<Chip label="On" tone="orvo" />}>
            <AppText>A row without an action</AppText>
          </ListRow>
        </Panel>
        <Panel rows label="With a heading">
          <ListRow grouped dense onPress={() => {}}>
            <Icon name="calendar" size={16} color={colors.muted} />
            <AppText variant="small">A dense row in one line</AppText>
          </ListRow>
          <ListRow grouped dense selected onPress={() => {}}>
            <Icon name="clock" size={16} color={colors.muted} />
            <AppText variant="small">A selected one</AppText>
          </ListRow>
        </Panel>
      </Specimen>
      <Specimen title="Panels">
        <Panel label="A card">
          {lines(1)}
          <Panel label="An inset in it">{lines(1)}</Panel>
          <Panel variant="plain">
            <Panel label="Still an inset, inside a plain one">{lines(1)}</Panel>
          </Panel>
        </Panel>
        <PanelStack>
          <Panel label="First section">{lines(1)}</Panel>
          <Panel label="Second section" measure>
            {lines(2)}
          </Panel>
          <Panel rows label="Third, with rows">
            <ListRow grouped onPress={() => {}}>
              <AppText>One</AppText>
            </ListRow>
            <ListRow grouped onPress={() => {}}>
              <AppText>Two</AppText>
            </ListRow>
          </Panel>
        </PanelStack>
        <SurfaceProvider value="overlay">
          <Panel label="A rule, as in sheets">{lines(1)}</Panel>
        </SurfaceProvider>
      </Specimen>
      <Specimen title="Selection">
        <Selecting />
      </Specimen>
    </GalleryPage>
  )
}

function Selecting() {
  const [active, setActive] = useState(true)
  const [chosen, setChosen] = useState<string[]>(['p1'])
  const [deleting, setDeleting] = useState(false)
  const toggle = (id: string) =>
    setChosen((ids) => (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]))
  const allSelected = chosen.length === PEOPLE.length
  return (
    <View>
      <View style={styles.header}>
        <SelectionHeaderActions
          active={active}
          noun="people"
          empty={false}
          allSelected={allSelected}
          busy={deleting}
          onBegin={() => setActive(true)}
          onEnd={() => setActive(false)}
          onToggleAll={() => setChosen(allSelected ? [] : PEOPLE.map(({ id }) => id))}
        />
      </View>
      {PEOPLE.map((person) => (
        <ListRow
          key={person.id}
          leading={active ? <SelectionMark selected={chosen.includes(person.id)} /> : undefined}
          selected={active && chosen.includes(person.id)}
          accessibilityRole={active ? 'checkbox' : 'button'}
          accessibilityLabel={person.name}
          accessibilityState={active ? { checked: chosen.includes(person.id) } : undefined}
          onPress={() => toggle(person.id)}
        >
          <Person {...person} />
        </ListRow>
      ))}
      <SelectionBar count={chosen.length} deleting={deleting} onDelete={() => setDeleting(true)} />
      <View style={styles.space} />
      <SelectionBar floating count={2} deleting onDelete={() => {}} />
      {deleting ? <Button label="Stop deleting" onPress={() => setDeleting(false)} /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', justifyContent: 'flex-end' },
  space: { height: 24 },
})
