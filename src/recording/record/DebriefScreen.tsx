import { StyleSheet, View } from 'react-native'

import type { MeetingKind } from '@/foundations/api/meetingRecords'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ConsentGate } from '../consent/ConsentGate'
import { firstNameOf } from '../kit/ConsentRow'
import { emptyMeetingDetails } from '../kit/meetingDraft'
import { RECORDER_WORDING } from '../kit/recorderWording'
import { askBackgroundChoice } from '../kit/take/askBackgroundChoice'
import { elapsedOf, hasLiveTake, isBeforeTake, isStarting } from '../kit/take/phases'
import { BigTimer, RecorderHero, Waveform } from '../kit/take/RecorderHero'
import { SessionStatusLine } from '../kit/take/SessionStatusLine'
import { TakeDetailsForm } from '../kit/take/TakeDetailsForm'
import { TakeNotices } from '../kit/take/TakeNotices'
import { TakeOutcome } from '../kit/take/TakeOutcome'
import { TakeScreen } from '../kit/take/TakeScreen'
import { type ClosingWording, useClosing } from '../kit/take/useClosing'
import { useOpenRecap } from '../kit/take/useOpenRecap'
import { useTakeDetails } from '../kit/take/useTakeDetails'
import { useRecordingSession } from '../recorder/useRecordingSession'

type DebriefScreenProps = { personId?: string }

export const DebriefScreen = (props: DebriefScreenProps) => (
  <ConsentGate>
    <DebriefScreenContent {...props} />
  </ConsentGate>
)

/** A minute to tell Orvo of a conversation that was not recorded. */
function DebriefScreenContent({ personId = null }: { personId?: string | null }) {
  const session = useRecordingSession({
    mode: 'debrief',
    autoStart: false,
    initialDetails: { ...emptyMeetingDetails, personId },
    onBackgroundRefused: askBackgroundChoice,
  })
  const take = useTakeDetails(personId, session)
  const closing = useClosing(session, CLOSING)
  const { status, details, maxDurationMs } = session
  useOpenRecap(session, closing.isDeciding)

  return (
    <TakeScreen
      title={RECORDER_WORDING.debriefTitle}
      startLabel="Start debrief"
      stopLabel="Done, write the recap"
      session={session}
      closing={closing}
    >
      {/* Its place above the timer stays, so that the timer does not jump when the take begins. */}
      <RecorderHero status={status.phase === 'idle' ? <SessionStatusLine status={status} /> : null}>
        <BigTimer elapsedMs={Math.max(0, maxDurationMs - elapsedOf(status))} label="Time left" />
        {hasLiveTake(status) ? (
          <Waveform levels={status.levels} muted={status.phase !== 'recording'} />
        ) : null}
      </RecorderHero>
      <Prompts kind={details.kind} personName={take.person?.name} />
      <TakeNotices session={session} />
      {isBeforeTake(status) || isStarting(status) || hasLiveTake(status) ? (
        <TakeDetailsForm
          session={session}
          take={take}
          contextPlaceholder="Which call, e.g. Zoom intro"
        />
      ) : null}
      <TakeOutcome session={session} closing={closing} mode="debrief" />
    </TakeScreen>
  )
}

const PROMPTS: Record<MeetingKind, readonly string[]> = {
  networking: ['Who was it?', 'What do they want?', 'What did you promise?'],
  internal: ['What did the team decide?', 'Who will do what?', 'Any blockers or open questions?'],
}

type PromptsProps = { kind: MeetingKind | undefined; personName: string | undefined }

function Prompts({ kind = 'networking', personName }: PromptsProps) {
  const firstName = firstNameOf(personName)
  return (
    <View style={styles.prompts}>
      <AppText variant="label">{firstName ? `Say, about ${firstName}` : 'Say'}</AppText>
      {PROMPTS[kind].map((prompt) => (
        <AppText key={prompt} variant="lead" style={styles.prompt}>
          {prompt}
        </AppText>
      ))}
      <AppText variant="small" tone="muted">
        Sixty seconds, in your own words. Orvo writes the recap and the follow-up from it.
      </AppText>
    </View>
  )
}

const CLOSING: ClosingWording = {
  operation: 'discard debrief',
  discard: {
    label: 'Discard debrief',
    question: {
      title: 'Discard this debrief?',
      message: 'The voice note is deleted from this phone. This cannot be undone.',
      cancel: 'Keep going',
      destructive: 'Discard',
    },
  },
  delete: {
    label: 'Delete debrief',
    question: {
      title: 'Delete this debrief?',
      message: 'It has not reached Orvo yet, so there will be no recap. This cannot be undone.',
      cancel: 'Keep it',
      destructive: 'Delete',
    },
  },
  whileUploading: 'Close. The upload goes on; the debrief stays on this phone until it is sent.',
  uploadFailed: 'Close. The debrief stays on this phone and waits in Import.',
}

const styles = StyleSheet.create({
  prompts: { gap: spacing.xs },
  prompt: { fontWeight: '500' },
})
