import type { Fact, MeetingDetail, Recap } from '@/foundations/api/meetingRecords'
import { useNow } from '@/foundations/time/useNow'
import type { UserZone } from '@/foundations/time/useUserZone'
import { InternalSummary } from '@/meetings/sections/InternalSummary'
import { RecapReading } from '@/meetings/sections/RecapReading'
import { ReviewCard } from '@/meetings/sections/ReviewCard'
import { SpeakersChangedNotice } from '@/meetings/transcript/speakers/SpeakersChangedNotice'
import { SpeakerUpdateStatus } from '@/meetings/transcript/speakers/SpeakerUpdateStatus'
import { WhichSpeakerIsYou } from '@/meetings/transcript/speakers/WhichSpeakerIsYou'
import { FailureNote } from '@/ui/states/Failure'

import { RegenerateControl } from '../rewrite/RegenerateControl'
import { type RecapLanguage, recapLanguageFor, regenerateInput } from '../rewrite/rewriteWording'
import type { RecapRewrites } from '../rewrite/useRecapRewrites'
import type { SpeakerUpdate } from '../rewrite/useSpeakerUpdate'

type RecapSummaryProps = {
  detail: MeetingDetail
  recap: Recap
  speakers: SpeakerUpdate
  rewrites: RecapRewrites
  userZone: UserZone
  onAddFeedback: (language: RecapLanguage | null) => void
  /** Shows the line that a fact came from. */
  onOpenQuote: (fact: Fact) => void
}

/** What the conversation came to, and what Orvo would like to know about it. */
export function RecapSummary({ detail, recap, speakers, rewrites, ...rest }: RecapSummaryProps) {
  const { userZone, onAddFeedback, onOpenQuote } = rest
  const { content } = recap
  const now = useNow()
  const refusal = rewrites.refusalOf('regenerate')
  const tools = (
    <RegenerateControl
      current={recapLanguageFor(detail.meeting, userZone.me.data?.user)}
      running={rewrites.running}
      onWriteAgain={(language) => rewrites.run('regenerate', regenerateInput('', language))}
      onAddFeedback={onAddFeedback}
    />
  )
  return (
    <>
      {speakers.isShown ? (
        <SpeakerUpdateStatus
          updating={speakers.running}
          error={speakers.error}
          onRetry={speakers.update}
        />
      ) : null}
      {speakers.question ? (
        <WhichSpeakerIsYou
          transcript={speakers.question}
          meeting={detail.meeting}
          answer={speakers.answer}
        />
      ) : null}
      {speakers.isNeeded && !speakers.isShown ? (
        <SpeakersChangedNotice
          working={speakers.running}
          disabled={speakers.running}
          error={speakers.error}
          onUpdate={speakers.update}
        />
      ) : null}
      {refusal ? <FailureNote>{`Could not write it again. ${refusal}`}</FailureNote> : null}
      {content.kind === 'internal' ? (
        <InternalSummary content={content} summaryTools={tools} />
      ) : (
        <>
          <RecapReading content={content} summaryTools={tools} />
          <ReviewCard
            meetingId={detail.meeting.id}
            zone={userZone.zone}
            now={now}
            onOpenTranscript={onOpenQuote}
          />
        </>
      )}
    </>
  )
}
