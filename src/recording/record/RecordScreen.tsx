import { useLocalSearchParams, useRouter } from 'expo-router'
import { useState } from 'react'

import { startsAtOnce } from '@/ui/navigation/openRecorder'

import { ConsentGate } from '../consent/ConsentGate'
import { emptyMeetingDetails } from '../kit/meetingDraft'
import { type Capture, RECORDER_WORDING } from '../kit/recorderWording'
import { askBackgroundChoice } from '../kit/take/askBackgroundChoice'
import { SilencePrompt } from '../kit/take/notices'
import { elapsedOf, isBeforeTake, isLive, isSaving, isStarting } from '../kit/take/phases'
import { BigTimer, RecorderHero, Waveform } from '../kit/take/RecorderHero'
import { SessionStatusLine } from '../kit/take/SessionStatusLine'
import { TakeDetailsForm } from '../kit/take/TakeDetailsForm'
import { TakeNotices } from '../kit/take/TakeNotices'
import { TakeOutcome } from '../kit/take/TakeOutcome'
import { TakeScreen } from '../kit/take/TakeScreen'
import { type ClosingWording, useClosing } from '../kit/take/useClosing'
import { useOpenRecap } from '../kit/take/useOpenRecap'
import { useTakeDetails } from '../kit/take/useTakeDetails'
import { stopReasonOf } from '../recorder/recorderState'
import { useRecordingSession } from '../recorder/useRecordingSession'
import { LimitNearNotice, LimitReachedNotice } from './limitNotices'
import { RecorderChoice } from './RecorderChoice'
import { RecordingForEvent } from './RecordingForEvent'
import { useRecordPressAnswers } from './useRecordPressAnswers'

export const RecordScreen = () => (
  <ConsentGate>
    <RecordScreenTakes />
  </ConsentGate>
)

/** A session records one take, so each further one gets a screen of its own. */
function RecordScreenTakes() {
  const [takes, setTakes] = useState(0)
  return (
    <RecordScreenContent
      key={takes}
      fresh={takes > 0}
      onNewTake={() => setTakes((count) => count + 1)}
    />
  )
}

type RecordParams = {
  personId?: string
  calendarEventId?: string
  capture?: string
  start?: string
}

/** A later take has nothing to do with what the screen was opened for. */
function useRecordParams(fresh: boolean): RecordParams {
  const params = useLocalSearchParams()
  if (fresh) return { start: 'now' }
  const textOf = (value: unknown) => (typeof value === 'string' && value ? value : undefined)
  return {
    personId: textOf(params.personId),
    calendarEventId: textOf(params.calendarEventId),
    capture: textOf(params.capture),
    // Any page can link to an address of the browser, and a reload opens it once more. On phones only the
    // app itself opens this one.
    start: process.env.EXPO_OS === 'web' ? undefined : textOf(params.start),
  }
}

type RecordScreenContentProps = { fresh: boolean; onNewTake: () => void }

function RecordScreenContent({ fresh, onNewTake }: RecordScreenContentProps) {
  const router = useRouter()
  const { personId = null, calendarEventId, ...params } = useRecordParams(fresh)
  const [capture, setCapture] = useState<Capture>(
    params.capture === 'online' ? 'online' : 'in_person',
  )
  const session = useRecordingSession({
    mode: 'meeting',
    autoStart: startsAtOnce(params),
    initialDetails: {
      ...emptyMeetingDetails,
      personId,
      ...(calendarEventId && { calendarEventId }),
    },
    onBackgroundRefused: askBackgroundChoice,
  })
  const take = useTakeDetails(personId, session)
  const closing = useClosing(session, CLOSING)
  useRecordPressAnswers(session, onNewTake)

  const { status, details } = session
  const stoppedAtLimit = stopReasonOf(status) === 'max_duration'
  useOpenRecap(status, closing.isDeciding, stoppedAtLimit ? 'limit' : undefined)

  const showsForm = status.phase === 'idle' || isStarting(status) || isLive(status)
  return (
    <TakeScreen
      title={RECORDER_WORDING.title}
      startLabel={RECORDER_WORDING.start}
      stopLabel={RECORDER_WORDING.stop}
      session={session}
      closing={closing}
    >
      {showsForm ? <RecordingForEvent eventId={calendarEventId} /> : null}
      {isBeforeTake(status) ? (
        <RecorderChoice
          value={capture}
          onChange={setCapture}
          place={process.env.EXPO_OS === 'web' ? 'web_app' : 'phone_app'}
          onUpload={() => router.replace('/import')}
          onDebrief={() =>
            router.replace(
              details.personId
                ? { pathname: '/debrief', params: { personId: details.personId } }
                : '/debrief',
            )
          }
        />
      ) : null}
      {showsForm || isSaving(status) ? (
        <RecorderHero
          status={status.phase === 'idle' ? <SessionStatusLine status={status} /> : undefined}
          caption={showsForm ? 'Auto-stops after silence' : undefined}
        >
          <BigTimer elapsedMs={elapsedOf(status)} label="Recording time" />
          <Waveform
            levels={isLive(status) ? status.levels : []}
            muted={status.phase !== 'recording'}
          />
        </RecorderHero>
      ) : null}
      {status.phase === 'recording' && status.promptOpen ? (
        <SilencePrompt onKeep={session.keepRecording} onStop={session.stop} />
      ) : null}
      {isLive(status) ? <LimitNearNotice elapsedMs={status.elapsedMs} /> : null}
      <TakeNotices session={session} />
      {showsForm ? <TakeDetailsForm session={session} take={take} asksConsent /> : null}
      {stoppedAtLimit ? (
        <LimitReachedNotice saved={['uploading', 'upload_failed', 'done'].includes(status.phase)} />
      ) : null}
      <TakeOutcome session={session} closing={closing} mode="meeting" />
    </TakeScreen>
  )
}

const CLOSING: ClosingWording = {
  operation: 'discard',
  discard: {
    label: 'Discard recording',
    question: {
      title: 'Discard this recording?',
      message: 'The audio is deleted from this phone. This cannot be undone.',
      cancel: 'Keep recording',
      destructive: 'Discard',
    },
  },
  delete: {
    label: 'Delete recording',
    question: {
      title: 'Delete this recording?',
      message: 'It has not reached Orvo yet, so there will be no recap. This cannot be undone.',
      cancel: 'Keep it',
      destructive: 'Delete',
    },
  },
  whileUploading: 'Close. The upload goes on; the recording stays on this phone until it is sent.',
  uploadFailed: 'Close. The recording stays on this phone and waits in Import.',
}
