import { useIsFocused, useRouter } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { useApi } from '@/foundations/api/backendContext'
import type { PersonRef } from '@/people/picker/PersonPicker'
import { showAlert } from '@/platform/notices/alerts'
import { Button } from '@/ui/controls/Button'
import { dismissModal } from '@/ui/navigation/dismissModal'
import { Screen } from '@/ui/screen/Screen'
import { SessionKeyboard } from '@/ui/screen/SessionKeyboard'
import { FailureLine } from '@/ui/states/Failure'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ConsentGate } from '../consent/ConsentGate'
import { Banner } from '../kit/Banner'
import { FailedPanel } from '../kit/FailedPanel'
import { emptyMeetingDetails, type MeetingDetails } from '../kit/meetingDraft'
import { ProgressPanel } from '../kit/ProgressPanel'
import { alertFailure, runLogged } from '../kit/runLogged'
import { SessionBody, SessionFooter, SessionHeader } from '../kit/SessionChrome'
import { useLeadToRecap } from '../kit/useLeadToRecap'
import { useRecordingIdentity } from '../kit/useRecordingIdentity'
import { type LocalRecording, useRecordingStore } from '../store/recordingStore'
import { deleteRecordingEverywhere } from '../upload/deleteEverywhere'
import { PendingUploadsList } from '../upload/PendingUploadsList'
import { type UploadFlow, useUploadFlow } from '../upload/uploadFlow'
import { usePendingRecordings } from '../upload/usePendingRecordings'
import { ChosenFile } from './ChosenFile'
import { importEmptyCopy, pickedIn, type PickedFile } from './importState'
import { useImportedFile } from './useImportedFile'

export const ImportScreen = () => (
  <ConsentGate>
    <ImportScreenContent />
  </ConsentGate>
)

function ImportScreenContent() {
  const router = useRouter()
  const store = useRecordingStore()
  const flow = useUploadFlow(store)
  const pending = usePendingRecordings(store)
  const uploading = flow.state.status === 'uploading'
  const file = useImportedFile(store, uploading)
  const { identityId, setIdentityId } = useRecordingIdentity()
  const [details, setDetails] = useState<MeetingDetails>(emptyMeetingDetails)
  const [person, setPerson] = useState<PersonRef | null>(null)
  const waiting = useWaitingRecordings(flow, pending.reload)
  useOpenRecapWhenDone(flow)

  const saving = file.state.status === 'saving'
  const busy = saving || uploading
  const picked = pickedIn(file.state)
  const waitingList = pending.state.status === 'ready' ? pending.state : null
  // What is on its way is shown by its progress, not as something that waits.
  const onItsWay =
    flow.state.status === 'uploading' || flow.state.status === 'done'
      ? flow.state.recording.id
      : null
  const recordings = waitingList?.recordings.filter(({ id }) => id !== onItsWay) ?? []
  const problems = waitingList?.problems ?? []
  const somethingWaits = recordings.length + problems.length > 0
  const alone =
    !picked &&
    (flow.state.status === 'idle' || flow.state.status === 'gone') &&
    !somethingWaits &&
    file.state.status !== 'rejected'

  async function saveAndUpload(chosen: PickedFile) {
    const recording = await file.save(chosen, { ...details, identityId })
    if (!recording) return
    await flow.upload(recording)
    await pending.reload()
  }

  return (
    <Screen scroll={false} edges={['top', 'bottom']}>
      <SessionHeader
        title="Import a recording"
        closeLabel={busy ? 'Close. Anything not uploaded waits here in Import.' : 'Close'}
        onClose={() => dismissModal(router)}
      />
      <SessionKeyboard>
        <SessionBody grow={alone} keyboardDismissMode="none">
          <AppText variant="small" tone="muted">
            Bring a call recording into Orvo for a recap.
          </AppText>
          {picked ? null : <NothingChosen alone={alone} disabled={busy} onChoose={file.choose} />}
          <UploadPanel
            flow={flow}
            onRetry={() =>
              runLogged('retry import upload', async () => {
                await flow.retry()
                await pending.reload()
              })
            }
            onDelete={waiting.deleteFailed}
          />
          {picked ? (
            <ChosenFile
              picked={picked}
              disabled={busy}
              onChooseAnother={file.choose}
              details={details}
              onChange={(patch) => setDetails((latest) => ({ ...latest, ...patch }))}
              person={person}
              onChangePerson={setPerson}
              identityId={identityId}
              onChangeIdentity={setIdentityId}
              saveError={file.state.status === 'save_failed' ? file.state.error : null}
            />
          ) : null}
          {file.state.status === 'rejected' ? <Refused {...file.state} /> : null}
          {file.pickerFailed ? (
            <FailureLine>Could not open Files. Please try again.</FailureLine>
          ) : null}
          <PendingUploadsList
            recordings={recordings}
            problems={problems}
            disabled={busy}
            onRetry={waiting.upload}
            onDelete={waiting.remove}
          />
          {pending.state.status === 'error' ? (
            <AppText variant="small" tone="bad">
              Could not read the recordings waiting on this phone.
            </AppText>
          ) : null}
        </SessionBody>
        {picked ? (
          <SessionFooter>
            <Button
              label="Upload and recap"
              variant="primary"
              size="large"
              icon="icloud.and.arrow.up"
              loading={saving}
              disabled={busy}
              onPress={() => void saveAndUpload(picked)}
            />
          </SessionFooter>
        ) : null}
      </SessionKeyboard>
    </Screen>
  )
}

/** Any upload of this screen ends in the recap that it was for. */
function useOpenRecapWhenDone({ state }: UploadFlow) {
  const leadOn = useEffectEvent(useLeadToRecap())
  // A page above this one may hold something typed.
  const isInFront = useIsFocused()
  const meetingId = state.status === 'done' && isInFront ? state.meetingId : null
  useEffect(() => {
    if (meetingId) leadOn({ meetingId })
  }, [meetingId])
}

/** What can be done with the recordings that wait on this device. */
function useWaitingRecordings(flow: UploadFlow, reload: () => Promise<void>) {
  const api = useApi()
  const store = useRecordingStore()

  async function deleteNow({ id }: LocalRecording) {
    const outcome = await deleteRecordingEverywhere(api, store, id, { policy: 'keep_if_received' })
    if (outcome === 'kept_on_orvo') {
      showAlert({
        title: 'Already on Orvo',
        message:
          'This recording had already reached Orvo, so its recap is kept. Only the copy on this phone was removed.',
      })
    }
    if (flow.state.status === 'failed' && flow.state.recording.id === id) flow.reset()
    await reload()
  }

  const remove = (recording: LocalRecording) =>
    confirm({
      title: 'Delete this recording?',
      message: 'If it has not reached Orvo yet, there will be no recap. This cannot be undone.',
      cancel: 'Keep it',
      destructive: 'Delete',
      onConfirm: () =>
        runLogged(
          'delete waiting recording',
          () => deleteNow(recording),
          undefined,
          alertFailure('Could not delete the recording'),
        ),
    })

  return {
    remove,
    deleteFailed() {
      if (flow.state.status === 'failed') remove(flow.state.recording)
    },
    upload: (recording: LocalRecording) =>
      runLogged(
        'upload waiting recording',
        async () => {
          await flow.upload(recording)
          await reload()
        },
        undefined,
        alertFailure('Could not upload'),
      ),
  }
}

type NothingChosenProps = { alone: boolean; disabled: boolean; onChoose: () => Promise<void> }

function NothingChosen({ alone, disabled, onChoose }: NothingChosenProps) {
  const { colors } = useTheme()
  const { title, shareLine } = importEmptyCopy(Platform.OS)
  return (
    <View style={[styles.empty, alone && styles.alone]}>
      <View style={[styles.disc, { backgroundColor: colors.panel }]}>
        <Icon name="folder" size={26} color={colors.muted} />
      </View>
      <AppText variant="heading" align="center" accessibilityRole="header">
        {title}
      </AppText>
      <AppText tone="muted" align="center">
        Zoom, Meet or Teams recording, or a voice memo. Audio or video, up to 500 MB.
      </AppText>
      <Button
        label="Choose a file"
        variant="primary"
        disabled={disabled}
        onPress={() => void onChoose()}
      />
      {shareLine ? (
        <AppText variant="small" tone="muted" align="center">
          {shareLine}
        </AppText>
      ) : null}
    </View>
  )
}

type UploadPanelProps = { flow: UploadFlow; onRetry: () => void; onDelete: () => void }

function UploadPanel({ flow: { state }, onRetry, onDelete }: UploadPanelProps) {
  switch (state.status) {
    case 'idle':
    case 'gone':
      return null
    case 'uploading':
      return <ProgressPanel title="Uploading" step={state.step} fraction={state.fraction} />
    case 'done':
      return <ProgressPanel title="Opening the recap" fraction={1} />
    case 'failed':
      return (
        <FailedPanel
          title="Upload did not finish"
          error={state.error}
          primaryLabel="Retry upload"
          onPrimary={onRetry}
          onDelete={onDelete}
        />
      )
  }
}

const Refused = ({ name, reason }: { name: string; reason: string }) => (
  <Banner
    tone="bad"
    icon="exclamationmark.triangle.fill"
    title="Cannot import"
    body={
      <>
        <AppText variant="smallStrong" numberOfLines={1}>
          {name}
        </AppText>
        <AppText variant="small" tone="inkSoft">
          {reason}
        </AppText>
      </>
    }
  />
)

const styles = StyleSheet.create({
  empty: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.lg },
  alone: { flex: 1, justifyContent: 'center' },
  disc: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
