import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import { onForeground } from '@/platform/onForeground'
import { pickDocument } from '@/platform/sharing/documentPicker'

import { buildMeetingDraft, type MeetingDetails } from '../kit/meetingDraft'
import { markTakeActive, markTakeSettled } from '../store/activeTakes'
import { describeFsError } from '../store/recordingErrors'
import type { LocalRecording, RecordingStore } from '../store/recordingStore'
import { checkImportedFile } from '../upload/importRules'
import {
  type ImportState,
  type PickedFile,
  pickedIn,
  startedAtFor,
  stateOfShare,
} from './importState'
import {
  discardPickerCopy,
  discardStagedRecording,
  keepCopy,
  letGoOfCopy,
  sweepPickerCopies,
} from './sharedFiles'
import {
  acknowledgeTake,
  sweepSharedContainer,
  sweepStagingDirectory,
  takeSharedRecording,
} from './sharedRecording'

export type ImportedFile = {
  state: ImportState
  /** The last attempt to open the system's file picker failed. */
  pickerFailed: boolean
  choose: () => Promise<void>
  /** null when it could not be saved; the file stays chosen then. */
  save: (picked: PickedFile, details: MeetingDetails) => Promise<LocalRecording | null>
}

/** The one file that the import screen works on, from another app or from the phone's files. */
export function useImportedFile(store: RecordingStore, uploading: boolean): ImportedFile {
  const [firstTake] = useState(takeSharedRecording)
  const [state, setState] = useState(() => stateOfShare(firstTake))
  const [pickerFailed, setPickerFailed] = useState(false)
  /** The chosen file's copy, until the store owns it. */
  const copy = useRef<PickedFile | null>(null)
  const saving = useRef(false)
  const closed = useRef(false)

  function hold(picked: PickedFile | null): void {
    if (!picked?.isCopy) return
    copy.current = picked
    keepCopy(picked.uri)
  }
  function letGo(): PickedFile | null {
    const held = copy.current
    copy.current = null
    if (held) letGoOfCopy(held.uri)
    return held
  }
  function discardCopy(): void {
    const held = letGo()
    if (held?.origin === 'share') discardStagedRecording(held.uri)
    if (held?.origin === 'files') discardPickerCopy(held.uri)
  }

  const lookForShare = useEffectEvent(() => {
    if ((state.status !== 'empty' && state.status !== 'rejected') || uploading) return
    const take = takeSharedRecording()
    acknowledgeTake(take)
    if (take.status === 'none') return
    const next = stateOfShare(take)
    hold(pickedIn(next))
    setPickerFailed(false)
    setState(next)
  })

  const open = useEffectEvent(() => {
    closed.current = false
    hold(pickedIn(stateOfShare(firstTake)))
    acknowledgeTake(firstTake)
    sweepStagingDirectory(null)
    sweepPickerCopies(null)
    sweepSharedContainer()
  })
  const close = useEffectEvent(() => {
    closed.current = true
    if (!saving.current) discardCopy()
  })
  useEffect(() => {
    open()
    const stopListening = onForeground(() => lookForShare())
    return () => {
      stopListening()
      close()
    }
  }, [])

  async function choose(): Promise<void> {
    setPickerFailed(false)
    let documents: Awaited<ReturnType<typeof pickDocument>>
    try {
      documents = await pickDocument(['audio/*', 'video/*'])
    } catch (error) {
      console.warn(`[recording] document picker failed: ${describeError(error)}`)
      captureException(error, 'recording.import_pick')
      return setPickerFailed(true)
    }
    if (documents === null) return
    const [document] = documents
    if (!document) {
      console.warn('[recording] document picker returned no file and did not report a cancel')
      captureMessage('recording.import_pick_empty')
      return setPickerFailed(true)
    }
    // The screen may have gone while the system was still copying.
    if (closed.current) return document.isCopy ? discardPickerCopy(document.uri) : undefined

    discardCopy()
    const check = checkImportedFile(document)
    if (!check.ok) {
      if (document.isCopy) discardPickerCopy(document.uri)
      return setState({ status: 'rejected', name: document.name, reason: check.reason })
    }
    const picked: PickedFile = { ...document, check, origin: 'files', ignoredCount: 0 }
    hold(picked)
    setState({ status: 'picked', picked })
  }

  async function save(
    picked: PickedFile,
    { personName, ...details }: MeetingDetails,
  ): Promise<LocalRecording | null> {
    const { uri, name, lastModified, isCopy, check } = picked
    setState({ status: 'saving', picked })
    saving.current = true
    markTakeActive(uri)
    try {
      const recording = await store.save({
        sourceUri: uri,
        transfer: isCopy ? 'move' : 'copy',
        contentType: check.contentType,
        extension: check.extension,
        durationSec: null,
        meeting: buildMeetingDraft(
          { ...details, personName },
          'import',
          startedAtFor(lastModified, Date.now()),
        ),
        personName,
        uploadName: name,
      })
      letGo()
      setState({ status: 'empty' })
      return recording
    } catch (error) {
      console.warn(`[recording] could not save the imported file: ${describeFsError(error)}`)
      captureException(error, 'recording.import_save')
      if (closed.current) discardCopy()
      setState({ status: 'save_failed', picked, error })
      return null
    } finally {
      saving.current = false
      markTakeSettled(uri)
    }
  }

  return { state, pickerFailed, choose, save }
}
