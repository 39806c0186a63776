import type { Meeting, Transcript } from '@/foundations/api/meetingRecords'
import { Panel } from '@/ui/lists/Panel'
import { AppText } from '@/ui/text/AppText'

import { type TranscriptFocus, transcriptText } from './transcriptModel'

export type TranscriptViewProps = {
  transcript: Transcript
  meeting: Meeting
  hasRecap?: boolean
  /** A rewrite of the recap is running. */
  updating?: boolean
  /** The sentence for the user of a failed rewrite that was asked for because speakers changed. */
  updateError: string | null
  /** Asks for the recap to be written again with the corrected speakers. */
  onUpdateRecap: () => void
  focus?: TranscriptFocus | null
  initiallyOpen?: boolean
  /** The section is the one in view. */
  active?: boolean
  /** The recap screen tells of changed speakers itself. */
  updateShownAbove?: boolean
}

export function TranscriptView({ transcript, meeting }: TranscriptViewProps) {
  return (
    <Panel label="Transcript">
      <AppText>{transcriptText(transcript, meeting.source)}</AppText>
    </Panel>
  )
}
