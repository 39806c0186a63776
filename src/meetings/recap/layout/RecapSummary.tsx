import { InternalSummary } from '@/meetings/sections/InternalSummary'
import { RecapBoxes } from '@/meetings/sections/RecapBoxes'
import { ReviewCard } from '@/meetings/sections/ReviewCard'
import { SpeakersChangedNotice } from '@/meetings/transcript/speakers/SpeakersChangedNotice'
import { SpeakerUpdateStatus } from '@/meetings/transcript/speakers/SpeakerUpdateStatus'
import { WhichSpeakerIsYou } from '@/meetings/transcript/speakers/WhichSpeakerIsYou'
import { FailureNote } from '@/ui/states/Failure'

import { RegenerateControl } from '../rewrite/RegenerateControl'
import { recapLanguageFor, regenerateInput } from '../rewrite/rewriteWording'
import type { FinishedRecapProps } from './FinishedRecap'

/** What the conversation came to, and what Orvo would like to know about it. */
export function RecapSummary({ page, detail, recap, onAddFeedback }: FinishedRecapProps) {
  const { speakers, speakerQuestion, rewrites, tabs, userZone, now } = page
  const { content } = recap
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
      {speakerQuestion ? (
        <WhichSpeakerIsYou
          transcript={speakerQuestion}
          meeting={detail.meeting}
          answer={speakers.answer}
        />
      ) : null}
      {speakers.isNeeded && !speakers.isShown && tabs.view === 'summary' ? (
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
          <RecapBoxes part="reading" content={content} today={page.today} summaryTools={tools} />
          <ReviewCard
            meetingId={page.meetingId}
            zone={userZone.zone}
            now={now}
            onOpenTranscript={tabs.openQuote}
          />
        </>
      )}
    </>
  )
}
