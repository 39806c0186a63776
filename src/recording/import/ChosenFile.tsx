import { StyleSheet, View } from 'react-native'

import { type PersonRef, PersonPicker } from '@/people/picker/PersonPicker'
import { FormGroup } from '@/ui/forms/FormGroup'
import { FailureLine } from '@/ui/states/Failure'
import { QuietAction } from '@/ui/states/QuietAction'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ConsentRow } from '../kit/ConsentRow'
import { ContextField } from '../kit/ContextField'
import { IdentityField } from '../kit/IdentityField'
import type { MeetingDetails } from '../kit/meetingDraft'
import { MeetingKindChoice } from '../kit/MeetingKindChoice'
import { recordingErrorMessage } from '../store/recordingErrors'
import { formatBytes } from '../upload/importRules'
import type { PickedFile } from './importState'

export type ChosenFileProps = {
  picked: PickedFile
  disabled: boolean
  onChooseAnother: () => Promise<void>
  details: MeetingDetails
  onChange: (patch: Partial<MeetingDetails>) => void
  person: PersonRef | null
  onChangePerson: (person: PersonRef | null) => void
  /** Only given to people who have more than one identity. */
  identityId: string | undefined
  onChangeIdentity: (identityId: string) => void
  saveError: unknown
}

/** The file that is about to be imported, and what its conversation was. */
export function ChosenFile(chosen: ChosenFileProps) {
  const { picked, disabled, onChooseAnother, details, onChange, saveError } = chosen
  return (
    <>
      <AppText variant="label">File</AppText>
      <FileRow picked={picked} disabled={disabled} onChooseAnother={onChooseAnother} />
      {picked.ignoredCount > 0 ? (
        <AppText variant="small" tone="muted">
          Orvo imports one recording at a time. The other shared items were not imported.
        </AppText>
      ) : null}
      <FormGroup>
        {chosen.identityId ? (
          <IdentityField identityId={chosen.identityId} onChange={chosen.onChangeIdentity} />
        ) : null}
        <PersonPicker
          person={chosen.person}
          loading={false}
          disabled={disabled}
          onChange={(person) => {
            chosen.onChangePerson(person)
            onChange({ personId: person?.id ?? null, personName: person?.name ?? null })
          }}
        />
        <MeetingKindChoice value={details.kind} onChange={(kind) => onChange({ kind })} />
        <ContextField
          context={details.context}
          placeholder="Which call, e.g. Zoom intro with Maya"
          onChangeContext={(context) => onChange({ context })}
        />
        <ConsentRow
          personName={details.personName}
          value={details.consentConfirmed}
          onChange={(consentConfirmed) => onChange({ consentConfirmed })}
        />
      </FormGroup>
      {saveError ? (
        <FailureLine>
          {`Could not save the file on this phone. ${recordingErrorMessage(saveError)}`}
        </FailureLine>
      ) : null}
    </>
  )
}

type FileRowProps = Pick<ChosenFileProps, 'picked' | 'disabled' | 'onChooseAnother'>

function FileRow({ picked: { name, size, origin }, disabled, onChooseAnother }: FileRowProps) {
  const { colors } = useTheme()
  return (
    <View style={styles.row}>
      <Icon name="waveform" size={22} color={colors.orvo} />
      <View style={styles.about}>
        <AppText variant="bodyStrong" numberOfLines={2}>
          {name}
        </AppText>
        {size === null ? null : (
          <AppText variant="small" tone="muted">
            {formatBytes(size)}
          </AppText>
        )}
        {origin === 'share' ? (
          <AppText variant="small" tone="muted">
            Shared from another app
          </AppText>
        ) : null}
        <QuietAction
          label="Choose another file"
          disabled={disabled}
          onPress={() => void onChooseAnother()}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  about: { flex: 1, gap: spacing.xxs },
})
