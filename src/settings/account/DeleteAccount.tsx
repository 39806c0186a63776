import { useSession } from '@/foundations/account/session'
import { useViewerReadiness } from '@/foundations/api/backendContext'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { deviceName } from '@/foundations/words/deviceWords'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { SettingsBlock } from '@/settings/frame/SettingsGroup'
import { SettingsRow } from '@/settings/frame/SettingsRow'
import { FailureLine } from '@/ui/states/Failure'
import { confirm } from '@/ui/stores/confirm'

import { leaveDeletedAccount, requestDeletion } from './deleteAccount'

export const DELETE_CONFIRM_TITLE = 'Delete your Orvo account?'
export const DELETE_CONFIRM_BODY = `This deletes your account and everything in it: your people, meetings, recordings, transcripts, recaps, reminders and your card. It cannot be undone. Deletion starts now, from this app, and usually finishes within minutes; Orvo keeps retrying if something goes wrong. You will be signed out. Recordings still on this ${deviceName()} are deleted too, including any that never finished saving.`

export function DeleteAccount() {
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

  return (
    <>
      <SettingsRow
        label="Delete account"
        tone="bad"
        accessibilityLabel="Delete account"
        accessibilityHint="Deletes your Orvo account and everything in it, after a confirmation"
        disabled={isRunning}
        busy={isRunning}
        onPress={ask}
      />
      {state.status === 'error' ? (
        <SettingsBlock>
          <FailureLine>
            {`Your account was not deleted. ${userMessageFor(state.error)}`}
          </FailureLine>
        </SettingsBlock>
      ) : null}
    </>
  )
}
