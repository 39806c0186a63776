import { useRouter } from 'expo-router'
import { useState } from 'react'

import { ConsentGate } from '../consent/ConsentGate'
import { emptyMeetingDetails } from '../kit/meetingDraft'
import { type Capture, RECORDER_WORDING } from '../kit/recorderWording'
import { askBackgroundChoice } from '../kit/take/askBackgroundChoice'
import { SilencePrompt } from '../kit/take/notices'
import { elapsedOf, hasLiveTake, isBeforeTake, isSaving, isStarting } from '../kit/take/phases'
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

export type RecordScreenProps = {
  personId?: string
  calendarEventId?: string
  capture?: Capture
  /** The take begins without a further press. */
  startsAtOnce?: boolean
}

export const RecordScreen = (props: RecordScreenProps) => (
  <ConsentGate>
    <RecordScreenTakes {...props} />
  </ConsentGate>
)

/** A session records one take, so each further one gets a screen of its own. */
function RecordScreenTakes(props: RecordScreenProps) {
  const [takes, setTakes] = useState(0)
  // A later take has nothing to do with what the screen was opened for.
  const take = takes === 0 ? props : { startsAtOnce: true }
  return (
    <RecordScreenContent key={takes} {...take} onNewTake={() => setTakes((count) => count + 1)} />
  )
}

function RecordScreenContent({
  personId = null,
  calendarEventId,
  capture: opened = 'in_person',
  startsAtOnce = false,
  onNewTake,
}: Omit<RecordScreenProps, 'personId'> & { personId?: string | null; onNewTake: () => void }) {
  const router = useRouter()
  const [capture, setCapture] = useState<Capture>(opened)
  const session = useRecordingSession({
    mode: 'meeting',
    autoStart: startsAtOnce,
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
  useOpenRecap(session, closing.isDeciding, stoppedAtLimit ? 'limit' : undefined)

  const showsForm = status.phase === 'idle' || isStarting(status) || hasLiveTake(status)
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
            levels={hasLiveTake(status) ? status.levels : []}
            muted={status.phase !== 'recording'}
          />
        </RecorderHero>
      ) : null}
      {status.phase === 'recording' && status.promptOpen ? (
        <SilencePrompt onKeep={session.keepRecording} onStop={session.stop} />
      ) : null}
      {hasLiveTake(status) ? <LimitNearNotice elapsedMs={status.elapsedMs} /> : null}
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
