import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Identity, IdentityKind } from '@/foundations/api/accountRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { Button } from '@/ui/controls/Button'
import { Segmented } from '@/ui/controls/Segmented'
import { TextField } from '@/ui/forms/TextField'
import { WebForm } from '@/ui/forms/WebForm'
import { FormSheet } from '@/ui/sheet/FormSheet'
import { useIsHeld } from '@/ui/sheet/useIsHeld'
import { useStillOpen } from '@/ui/sheet/useStillOpen'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export type IdentityEditorRequest =
  { mode: 'add' } | { mode: 'rename' | 'company'; identity: Identity }

type IdentityFields = { label: string; kind: IdentityKind; company?: string | null }

const TITLES: Record<IdentityEditorRequest['mode'], string> = {
  add: 'Add identity',
  rename: 'Rename identity',
  company: 'Edit company',
}
const LABEL_MAX = 40
const COMPANY_MAX = 120

type IdentityEditorProps = { editor: IdentityEditorRequest; onClose: () => void }

export function IdentityEditor({ editor, onClose }: IdentityEditorProps) {
  const { mode } = editor
  const edited = editor.mode === 'add' ? null : editor.identity
  const [label, setLabel] = useState(edited?.label ?? '')
  const [kind, setKind] = useState<IdentityKind>(edited?.kind ?? 'business')
  const [company, setCompany] = useState(edited?.company ?? '')
  const { state, mutate, reset } = useApiMutation('save identity', (api, fields: IdentityFields) =>
    send(api, editor, fields),
  )
  const isSaving = state.status === 'running'
  const isHeld = useIsHeld(isSaving)
  const stillOpen = useStillOpen()

  /** What was refused is being mended. */
  const typing =
    <Value,>(set: (value: Value) => void) =>
    (value: Value) => {
      set(value)
      reset()
    }

  async function save() {
    const fields: IdentityFields = { label: label.trim(), kind }
    if (isSaving || !fields.label) return
    if (kind === 'business') fields.company = company.trim() || null
    const isStillOpen = stillOpen()
    if ((await mutate(fields)) && isStillOpen()) onClose()
  }

  const close = () => {
    if (!isHeld) onClose()
  }

  return (
    <FormSheet label={TITLES[mode]} onClose={close}>
      <View style={styles.header}>
        <AppText variant="heading" accessibilityRole="header" style={styles.title}>
          {TITLES[mode]}
        </AppText>
        <Button label="Cancel" variant="ghost" block={false} disabled={isHeld} onPress={close} />
      </View>
      <WebForm onSubmit={() => void save()}>
        <View style={styles.fields}>
          {mode === 'company' ? null : (
            <TextField
              label="Label"
              value={label}
              onChangeText={typing(setLabel)}
              maxLength={LABEL_MAX}
              autoCapitalize="words"
              autoFocus
              editable={!isSaving}
            />
          )}
          {mode === 'add' ? (
            <View style={styles.kind}>
              <AppText variant="label">Kind</AppText>
              <Segmented
                accessibilityLabel="Kind"
                options={[
                  { value: 'business', label: 'Business' },
                  { value: 'personal', label: 'Personal' },
                ]}
                value={kind}
                onChange={typing(setKind)}
                disabled={isSaving}
              />
            </View>
          ) : null}
          {kind === 'business' && mode !== 'rename' ? (
            <TextField
              label="Company"
              value={company}
              onChangeText={typing(setCompany)}
              maxLength={COMPANY_MAX}
              autoComplete="organization"
              textContentType="organizationName"
              autoFocus={mode === 'company'}
              editable={!isSaving}
            />
          ) : null}
          {state.status === 'error' ? (
            <FailureLine>{userMessageFor(state.error)}</FailureLine>
          ) : null}
          <Button
            label={mode === 'add' ? 'Create identity' : 'Save changes'}
            variant="primary"
            loading={isSaving}
            disabled={!label.trim()}
            onPress={() => void save()}
          />
        </View>
      </WebForm>
    </FormSheet>
  )
}

async function send(
  api: OrvoApi,
  editor: IdentityEditorRequest,
  fields: IdentityFields,
): Promise<true> {
  if (editor.mode === 'add') await api.createIdentity(fields)
  else if (editor.mode === 'rename') {
    await api.updateIdentity(editor.identity.id, { label: fields.label })
  } else await api.updateIdentity(editor.identity.id, { company: fields.company })
  return true
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1 },
  fields: { gap: spacing.lg },
  kind: { gap: spacing.xs },
})
