import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { Button } from '@/ui/controls/Button'
import { SettingsHeader } from '@/ui/settings/SettingsHeader'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { FORGET_BODY, FORGET_TITLE, MEMORY_WORDING } from './memoryWording'

export const MemoryScreen = () => (
  <SettingsPage>
    <SettingsHeader />
    <View style={styles.column}>
      <AppText variant="small" tone="inkSoft">
        {MEMORY_WORDING.page}
      </AppText>
      <AppText variant="small" tone="muted">
        {MEMORY_WORDING.forgetting}
      </AppText>
    </View>
    <ForgetMemory />
  </SettingsPage>
)

export function ForgetMemory() {
  /** Whether the last forgetting has finished; null before the first. */
  const [isDone, setDone] = useState<boolean | null>(null)
  const { state, mutate } = useApiMutation('forgetAllFacts', (backend) => backend.forgetAllFacts())

  async function forget() {
    const reply = await mutate()
    if (reply) setDone(reply.done)
  }
  const ask = () =>
    confirm({
      title: FORGET_TITLE,
      message: FORGET_BODY,
      destructive: 'Forget everything',
      onConfirm: () => void forget(),
    })

  return (
    <View style={styles.column}>
      <Button
        label="Forget everything Orvo has learned"
        variant="danger"
        loading={state.status === 'running'}
        onPress={ask}
      />
      {isDone === null ? null : (
        <Note tone="ok" icon="checkmark">
          {isDone ? MEMORY_WORDING.forgotten : MEMORY_WORDING.isForgetting}
        </Note>
      )}
      {state.status === 'error' ? (
        <FailureNote>{`Could not forget. ${userMessageFor(state.error)}`}</FailureNote>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ column: { gap: spacing.sm } })
