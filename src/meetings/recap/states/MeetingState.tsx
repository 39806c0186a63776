import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { KeptRecording } from '@/meetings/transcript/KeptRecording'
import { WhichSpeakerIsYou } from '@/meetings/transcript/speakers/WhichSpeakerIsYou'
import { Button } from '@/ui/controls/Button'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'

import { failureCopy } from '../meetingProgress'
import { TranscriptSection } from '../TranscriptSection'
import type { RecapPage } from '../useRecapPage'
import { FailedMeeting } from './FailedMeeting'
import { WaitingForUpload, WritingRecap } from './MeetingOnItsWay'
import { useTranscriptionRetry } from './useTranscriptionRetry'

type MeetingStateProps = { page: RecapPage; deletion: 'idle' | 'deleting' | 'deleted' }

/** What stands in place of a recap that is not there. */
export function MeetingState({ page, deletion }: MeetingStateProps) {
  const { meetingId, query, detail, speakerQuestion, speakers } = page
  if (deletion !== 'idle') {
    return <LoadingView label={deletion === 'deleting' ? 'Deleting…' : 'Deleted'} />
  }
  if (!meetingId) {
    return <EmptyView title="Recap not found" body="Go back and open the meeting again." />
  }
  if (!detail) {
    return query.status === 'error' ? (
      <ErrorView
        title="Could not load the recap"
        error={query.error}
        onRetry={() => void query.reload()}
      />
    ) : (
      <LoadingView label="Loading recap" />
    )
  }
  return (
    <>
      <StateOfMeeting page={page} detail={detail} />
      {speakerQuestion ? (
        <WhichSpeakerIsYou
          transcript={speakerQuestion}
          meeting={detail.meeting}
          answer={speakers.answer}
        />
      ) : null}
      <TranscriptSection page={page} detail={detail} />
    </>
  )
}

function StateOfMeeting({ page, detail }: { page: RecapPage; detail: MeetingDetail }) {
  const { isTakingLong, speakers } = page
  const { status, people } = detail.meeting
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
      return <Failed page={page} detail={detail} />
    default:
      return (
        <EmptyView
          title="The recap is not available"
          body="Pull down to check again."
          action={<Button label="Check again" block={false} onPress={page.refresh} />}
        />
      )
  }
}

function Failed({ page, detail }: { page: RecapPage; detail: MeetingDetail }) {
  const { rewrites, userZone, today } = page
  const { meeting, transcript, transcriptionRetry, audio } = detail
  const retry = useTranscriptionRetry(meeting, () => void page.query.refresh())
  return (
    <FailedMeeting
      copy={failureCopy(meeting.failureReason, transcriptionRetry)}
      onRegenerate={() => rewrites.run('retry')}
      regenerating={rewrites.running}
      regenerateMessage={rewrites.refusalOf('retry')}
      onRetryTranscription={retry.tryAgain}
      retryingTranscription={retry.busy}
      retryTranscriptionMessage={retry.message}
      onCheckAgain={page.refresh}
    >
      {!transcript && transcriptionRetry !== 'audio_gone' ? (
        <KeptRecording meetingId={meeting.id} audio={audio} zone={userZone.zone} today={today} />
      ) : null}
    </FailedMeeting>
  )
}
