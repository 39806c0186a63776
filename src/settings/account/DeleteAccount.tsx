import { View } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { useViewerReadiness } from '@/foundations/api/backendContext'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { deviceName } from '@/foundations/words/deviceWords'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { Button } from '@/ui/controls/Button'
import { SettingsBlock } from '@/ui/settings/SettingsGroup'
import { SettingsRow } from '@/ui/settings/SettingsRow'
import { FailureLine } from '@/ui/states/Failure'
import { confirm } from '@/ui/stores/confirm'
import { spacing } from '@/ui/theme/tokens'

import { leaveDeletedAccount, requestDeletion } from './deleteAccount'

export const DELETE_CONFIRM_TITLE = 'Delete your Orvo account?'
export const DELETE_CONFIRM_BODY = `This deletes your account and everything in it: your people, meetings, recordings, transcripts, recaps, reminders and your card. It cannot be undone. Deletion starts now, from this app, and usually finishes within minutes; Orvo keeps retrying if something goes wrong. You will be signed out. Recordings still on this ${deviceName()} are deleted too, including any that never finished saving.`

const HINT = 'Deletes your Orvo account and everything in it, after a confirmation'

/** A row for a group of the settings, or a button that stands anywhere. */
export function DeleteAccount({ asRow = false }: { asRow?: boolean }) {
  const { userId, signOut } = useSession()
  const viewer = useViewerReadiness()
  const store = useRecordingStore()
  const { state, mutate } = useApiMutation('requestDeletion', (api) => requestDeletion(api, userId))
  const isRunning = state.status === 'running'

  async function deleteAccount() {
    if (await mutate()) await leaveDeletedAccount({ store, viewer, signOut })
  }
  const ask = () =>
    confirm({
      title: DELETE_CONFIRM_TITLE,
      message: DELETE_CONFIRM_BODY,
      destructive: 'Delete account',
      onConfirm: () => void deleteAccount(),
    })

  const failure =
    state.status === 'error' ? (
      <FailureLine>{`Your account was not deleted. ${userMessageFor(state.error)}`}</FailureLine>
    ) : null

  if (!asRow) {
    return (
      <View style={{ gap: spacing.md }}>
        <Button
          label="Delete account"
          variant="danger"
          accessibilityHint={HINT}
          loading={isRunning}
          onPress={ask}
        />
        {failure}
      </View>
    )
  }
  return (
    <>
      <SettingsRow
        label="Delete account"
        tone="bad"
        accessibilityLabel="Delete account"
        accessibilityHint={HINT}
        disabled={isRunning}
        busy={isRunning}
        onPress={ask}
      />
      {failure ? <SettingsBlock>{failure}</SettingsBlock> : null}
    </>
  )
}
