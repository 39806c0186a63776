import { useRouter } from 'expo-router'
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { Chip } from '@/ui/controls/Chip'
import { FormRow } from '@/ui/forms/FormRow'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { useTheme } from '@/ui/theme/useTheme'

import { useAddPersonFlow } from './addPersonFlow'
import { type PersonRef, toPersonRef } from './personRef'
import { peopleSheetTitle, PersonSheet } from './PersonSheet'

export { type PersonRef, toPersonRef } from './personRef'

export type PersonPickerProps = {
  person: PersonRef | null
  /** The person that the screen begins with is still on their way. */
  loading?: boolean
  onChange: (person: PersonRef | null) => void
  disabled?: boolean
}

/** The form row that says who a conversation is with, and asks. */
export function PersonPicker({
  person,
  loading = false,
  onChange,
  disabled = false,
}: PersonPickerProps) {
  const router = useRouter()
  const flow = useAddPersonFlow()
  const [isOpen, setOpen] = useState(false)
  const open = () => setOpen(true)
  return (
    <>
      {person ? (
        <FormRow
          label="With"
          layout="end-wrap"
          accessibilityLabel={`With ${person.name}. Double tap to change.`}
          onPress={disabled ? () => {} : open}
        >
          <ChosenPerson person={person} />
        </FormRow>
      ) : (
        <FormRow
          label="With"
          layout="end-wrap"
          accessibilityLabel={loading ? 'Loading the person' : 'Choose who you are with'}
          accessibilityState={{ disabled: disabled || loading, busy: loading }}
          disabled={disabled || loading}
          onPress={open}
        >
          <NobodyYet loading={loading} />
        </FormRow>
      )}
      <PersonSheet
        visible={isOpen}
        selectedId={person?.id ?? null}
        onClose={() => setOpen(false)}
        onChoose={(chosen) => {
          setOpen(false)
          onChange(chosen)
        }}
        onAdd={() => {
          setOpen(false)
          flow.begin((created) => onChange(toPersonRef(created)))
          router.push('/people/add')
        }}
      />
    </>
  )
}

function ChosenPerson({ person }: { person: PersonRef }) {
  const { compact, controlText } = useControlMetrics()
  return (
    <>
      <Avatar name={person.name} id={person.id} size={compact ? 20 : 24} />
      <AppText align="right" style={[controlText, styles.name]}>
        {person.name}
      </AppText>
      {person.source === 'share_back' ? (
        <Chip label="from your card" tone="orvo" style={styles.chip} />
      ) : null}
    </>
  )
}

function NobodyYet({ loading }: { loading: boolean }) {
  const { colors } = useTheme()
  const { compact, controlText } = useControlMetrics()
  if (loading) {
    return (
      <AppText tone="muted" style={controlText}>
        Loading…
      </AppText>
    )
  }
  return (
    <>
      <Icon name="person.badge.plus" size={compact ? 16 : 18} color={colors.orvo} fallback="+" />
      <AppText tone="orvo" style={controlText}>
        {peopleSheetTitle}
      </AppText>
    </>
  )
}

const styles = StyleSheet.create({
  name: { flexShrink: 1, minWidth: 0 },
  chip: { alignSelf: 'center' },
})
