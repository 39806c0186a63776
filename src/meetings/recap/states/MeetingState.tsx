import { StyleSheet, View } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { KeptRecording } from '@/meetings/transcript/KeptRecording'
import { WhichSpeakerIsYou } from '@/meetings/transcript/speakers/WhichSpeakerIsYou'
import { Button } from '@/ui/controls/Button'
import { EmptyView } from '@/ui/states/EmptyView'
import { spacing } from '@/ui/theme/tokens'

import { failureCopy } from '../meetingProgress'
import type { RecapRewrites } from '../rewrite/useRecapRewrites'
import type { SpeakerUpdate } from '../rewrite/useSpeakerUpdate'
import { FailedMeeting } from './FailedMeeting'
import { WaitingForUpload, WritingRecap } from './MeetingOnItsWay'
import { useTranscriptionRetry } from './useTranscriptionRetry'

type MeetingStateProps = FailedProps & { isTakingLong: boolean; speakers: SpeakerUpdate }

/** What stands in place of a recap that is not there. */
export function MeetingState({ isTakingLong, speakers, ...state }: MeetingStateProps) {
  const { meeting } = state.detail
  return (
    <View style={styles.column}>
      <StateOfMeeting isTakingLong={isTakingLong} speakers={speakers} {...state} />
      {speakers.question ? (
        <WhichSpeakerIsYou
          transcript={speakers.question}
          meeting={meeting}
          answer={speakers.answer}
        />
      ) : null}
    </View>
  )
}

function StateOfMeeting({ isTakingLong, speakers, ...state }: MeetingStateProps) {
  const { status, people } = state.detail.meeting
  switch (status) {
    case 'awaiting_upload':
      return <WaitingForUpload timedOut={isTakingLong} />
    case 'transcribing':
    case 'recapping':
      return (
        <WritingRecap
          timedOut={isTakingLong}
          personName={people[0]?.displayName}
          forSpeakers={status === 'recapping' && speakers.isNeeded}
        />
      )
    case 'failed':
      return <Failed {...state} />
    default:
      return (
        <EmptyView
          title="The recap is not available"
          body="Pull down to check again."
          action={<Button label="Check again" block={false} onPress={state.refresh} />}
        />
      )
  }
}

type FailedProps = {
  detail: MeetingDetail
  rewrites: RecapRewrites
  zone: string
  today: string
  refresh: () => void
}

function Failed({ detail, rewrites, zone, today, refresh }: FailedProps) {
  const { meeting, transcript, transcriptionRetry, audio } = detail
  const retry = useTranscriptionRetry(meeting, refresh)
  return (
    <FailedMeeting
      copy={failureCopy(meeting.failureReason, transcriptionRetry)}
      onRegenerate={() => rewrites.run('retry')}
      regenerating={rewrites.running}
      regenerateMessage={rewrites.refusalOf('retry')}
      onRetryTranscription={retry.tryAgain}
      retryingTranscription={retry.busy}
      retryTranscriptionMessage={retry.message}
      onCheckAgain={refresh}
    >
      {!transcript && transcriptionRetry !== 'audio_gone' ? (
        <KeptRecording meetingId={meeting.id} audio={audio} zone={zone} today={today} />
      ) : null}
    </FailedMeeting>
  )
}

const styles = StyleSheet.create({ column: { gap: spacing.xl } })
