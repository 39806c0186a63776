import { useState } from 'react'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import type { TranscriptFocus } from '@/meetings/transcript/transcriptModel'
import { TranscriptView } from '@/meetings/transcript/TranscriptView'
import { AppText } from '@/ui/text/AppText'

import type { RecapView } from './recapTabs'
import type { SpeakerUpdate } from './rewrite/useSpeakerUpdate'
import { shownRecap } from './shownRecap'

type TranscriptSectionProps = {
  detail: MeetingDetail
  view: RecapView
  focus: TranscriptFocus | null
  timesToTop: number
  speakers: SpeakerUpdate
}

/** What was said, once somebody has wanted to see it; long transcripts take a while to draw. */
export function TranscriptSection({ detail, view, speakers, ...rest }: TranscriptSectionProps) {
  const { focus, timesToTop } = rest
  const { meeting, transcript } = detail
  const isFinished = shownRecap(detail) !== null
  const isSummary = view === 'summary'
  const isWanted = !isSummary || focus !== null || meeting.status !== 'ready'
  const [isBuilt, setBuilt] = useState(isWanted)
  if (isWanted && !isBuilt) setBuilt(true)
  if (!isWanted && !isBuilt) return null

  if (!transcript) {
    return meeting.status === 'ready' ? (
      <AppText tone="muted">Transcript not available.</AppText>
    ) : null
  }
  return (
    <TranscriptView
      transcript={transcript}
      meeting={meeting}
      hasRecap={detail.recap !== null}
      initiallyOpen={isFinished}
      active={!isSummary}
      focus={focus}
      timesToTop={timesToTop}
      updating={speakers.running}
      updateError={speakers.error}
      onUpdateRecap={speakers.update}
      // The writing view, or the summary, says so already.
      updateShownAbove={
        speakers.isNeeded
          ? meeting.status === 'recapping' || (isFinished && isSummary)
          : isFinished && isSummary && speakers.isShown
      }
    />
  )
}
