import { useState } from 'react'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { TranscriptView } from '@/meetings/transcript/TranscriptView'
import { AppText } from '@/ui/text/AppText'

import type { RecapPage } from './useRecapPage'

/** What was said, once somebody has wanted to see it; long transcripts take a while to draw. */
export function TranscriptSection({ page, detail }: { page: RecapPage; detail: MeetingDetail }) {
  const { tabs, recap, speakers, focus } = page
  const { meeting, transcript } = detail
  const isSummary = tabs.view === 'summary'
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
      initiallyOpen={recap !== null}
      active={!isSummary}
      focus={focus}
      updating={speakers.running}
      updateError={speakers.error}
      onUpdateRecap={speakers.update}
      // The writing view, or the summary, says so already.
      updateShownAbove={
        speakers.isNeeded
          ? meeting.status === 'recapping' || (recap !== null && isSummary)
          : recap !== null && isSummary && speakers.isShown
      }
    />
  )
}
