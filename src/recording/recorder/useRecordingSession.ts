import { useEffect, useState, useSyncExternalStore } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { openAppSettings } from '@/ui/handoff/openAppSettings'
import { liveActivity as systemLiveActivity } from '@/widgets/liveActivity'
import type { LiveActivity } from '@/widgets/liveActivity.types'

import type { MeetingDetails } from '../kit/meetingDraft'
import { useRecordingStore, type RecordingStore } from '../store/recordingStore'
import { deleteRecordingEverywhere } from '../upload/deleteEverywhere'
import { useUploadFlow } from '../upload/uploadFlow'
import { maxDurationMsFor } from './lengthLimit'
import { createSystemNotifier, type RecorderNotifier } from './notifier'
import { deriveStatus, type RecordingKind, type SessionStatus } from './recorderState'
import { createTakeSession, type BackgroundChoice } from './takeSession'

export type RecordingSessionOptions = {
  mode: RecordingKind
  /** Begins the take by itself as soon as the screen is there. */
  autoStart: boolean
  initialDetails: MeetingDetails
  /** Without it such a take is recorded in the foreground only. */
  onBackgroundRefused?: () => Promise<BackgroundChoice>
  store?: RecordingStore
  notifier?: RecorderNotifier
  liveActivity?: LiveActivity
}

/** One take on one screen, and all that the screen can do with it. */
export type RecordingSession = {
  status: SessionStatus
  details: MeetingDetails
  maxDurationMs: number
  /** This take is recorded only while Orvo is on screen. */
  foregroundOnly: boolean
  setDetails: (patch: Partial<MeetingDetails>) => void
  start: () => void
  stop: () => void
  resume: () => void
  keepRecording: () => void
  saveAfterInterruption: () => void
  retrySave: () => void
  retryUpload: () => void
  /** Deletes the take wherever it has got to; rejects when something of it was left. */
  discard: () => Promise<void>
  /** The app's page in the system settings, for the microphone. */
  openSettings: () => void
}

const systemNotifier = createSystemNotifier()

/** Lives as long as its screen and records one take at most; for another, mount another screen. */
export function useRecordingSession({
  mode,
  autoStart,
  initialDetails,
  onBackgroundRefused,
  notifier = systemNotifier,
  liveActivity = systemLiveActivity,
  ...replaced
}: RecordingSessionOptions): RecordingSession {
  const api = useApi()
  const ownStore = useRecordingStore()
  const store = replaced.store ?? ownStore
  const { state: uploadState, upload, retry, reset } = useUploadFlow(store)
  const [session] = useState(() =>
    createTakeSession({ mode, autoStart, initialDetails, store, notifier, liveActivity }),
  )
  const { recorder, details, foregroundOnly } = useSyncExternalStore(
    session.subscribe,
    session.get,
    session.get,
  )

  const knownMeetingId = uploadState.status === 'done' ? uploadState.meetingId : null
  useEffect(() => {
    session.connect({
      onBackgroundRefused,
      upload,
      resetUpload: reset,
      deleteSaved: (id) =>
        deleteRecordingEverywhere(api, store, id, { policy: 'discard', knownMeetingId }),
    })
  })
  useEffect(() => session.open(), [session])

  return {
    status: deriveStatus(recorder, uploadState),
    details,
    maxDurationMs: maxDurationMsFor(mode),
    foregroundOnly,
    setDetails: session.setDetails,
    start: session.start,
    stop: () => session.stop('user'),
    resume: session.resume,
    keepRecording: session.keepRecording,
    saveAfterInterruption: () => session.stop('after_interruption'),
    retrySave: session.retrySave,
    retryUpload: () => void retry(),
    discard: session.discard,
    openSettings: () => void openAppSettings('the microphone'),
  }
}
