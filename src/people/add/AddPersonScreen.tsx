import { useRouter } from 'expo-router'
import { StyleSheet, type TextInputProps, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { linkedinBoxPrefix } from '@/foundations/limits/contactFields'
import { Button } from '@/ui/controls/Button'
import { FormGroup } from '@/ui/forms/FormGroup'
import { FormTextRow } from '@/ui/forms/FormTextRow'
import { WebForm } from '@/ui/forms/WebForm'
import { dismissModal } from '@/ui/navigation/dismissModal'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { Screen } from '@/ui/screen/Screen'
import { SessionKeyboard } from '@/ui/screen/SessionKeyboard'
import { FailureLine } from '@/ui/states/Failure'
import { ActionSlot } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { FormTitle } from './FormTitle'
import { PERSON_FIELDS, PERSON_LABELS, type PersonField } from './personForm'
import { useNewPerson } from './useNewPerson'

export function AddPersonScreen() {
  const router = useRouter()
  const canScan = useCanRecordHere()
  const { form, errors, edit, save, saving, isHeld, failure } = useNewPerson()
  return (
    <SessionKeyboard>
      <Screen edges={['top', 'bottom']}>
        <WebForm onSubmit={() => void save()}>
          <View style={styles.form}>
            <FormTitle
              title="Add a person"
              action={
                <Button
                  label="Cancel"
                  variant="ghost"
                  block={false}
                  disabled={isHeld}
                  onPress={() => dismissModal(router)}
                />
              }
            />
            {canScan ? (
              <ActionSlot quiet={false}>
                <Button
                  label="Scan a card or QR"
                  icon="qrcode.viewfinder"
                  size="small"
                  block={false}
                  disabled={saving}
                  onPress={() => router.push('/people/scan')}
                />
              </ActionSlot>
            ) : null}
            <AppText variant="small" tone="muted">
              Check their details before saving. Only their name is required.
            </AppText>
            <FormGroup>
              {PERSON_FIELDS.map((field) => (
                <FormTextRow
                  key={field}
                  label={PERSON_LABELS[field]}
                  value={form[field]}
                  error={errors[field]}
                  editable={!saving}
                  onChangeText={(text) => edit(field, text)}
                  {...KEYBOARDS[field]}
                  {...(field === 'linkedinUrl' && {
                    prefix: linkedinBoxPrefix(form.linkedinUrl) ?? undefined,
                    placeholder: 'their-username',
                    hint: 'Their username, or paste their LinkedIn link.',
                  })}
                />
              ))}
            </FormGroup>
            {failure ? <FailureLine>{userMessageFor(failure)}</FailureLine> : null}
            <Button
              label="Save person"
              variant="primary"
              loading={saving}
              onPress={() => void save()}
            />
          </View>
        </WebForm>
      </Screen>
    </SessionKeyboard>
  )
}

const AS_TYPED = { autoCapitalize: 'none', autoCorrect: false } as const

const KEYBOARDS: Partial<Record<PersonField, TextInputProps>> = {
  email: { ...AS_TYPED, keyboardType: 'email-address' },
  phone: { autoCorrect: false, keyboardType: 'phone-pad' },
  linkedinUrl: { ...AS_TYPED, keyboardType: 'url' },
  notes: { multiline: true, numberOfLines: 3 },
}

const styles = StyleSheet.create({ form: { gap: spacing.md } })
