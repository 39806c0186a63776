import { useState } from 'react'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { shouldAskWhoIsYou } from '@/meetings/transcript/speakers/speakerRules'
import { useSpeakerAnswer } from '@/meetings/transcript/speakers/useSpeakerAnswer'

import { shownRecap } from '../shownRecap'
import type { RecapRewrites } from './useRecapRewrites'

export type SpeakerUpdate = ReturnType<typeof useSpeakerUpdate>

/** Once the user has said which voice is theirs, the recap is written again with who said what. */
export function useSpeakerUpdate(
  meetingId: string,
  detail: MeetingDetail | null,
  rewrites: RecapRewrites,
) {
  const [isAutomatic, setAutomatic] = useState(false)
  const { running } = rewrites
  const error = rewrites.refusalOf('speakers')
  const isNeeded = Boolean(detail?.transcript?.recapNeedsSpeakerUpdate)
  const update = () => rewrites.run('speakers')

  const answer = useSpeakerAnswer(meetingId, (transcript) => {
    if (!detail?.recap || !canBeRewritten(detail) || !transcript.recapNeedsSpeakerUpdate) return
    setAutomatic(true)
    update()
  })
  if (isAutomatic && detail?.meeting.status === 'ready' && !isNeeded && !running) {
    setAutomatic(false)
  }

  return {
    /** The transcript whose voices the user is asked about. */
    question:
      detail &&
      (shownRecap(detail) || detail.meeting.status === 'failed') &&
      canBeRewritten(detail) &&
      shouldAskWhoIsYou(detail.transcript, detail.meeting)
        ? detail.transcript
        : null,
    answer,
    update,
    running,
    error,
    /** The recap does not know yet who spoke. */
    isNeeded,
    /** The rewrite began by itself, and its status stands in the summary. */
    isShown: isAutomatic && (running || error !== null),
  }
}

const canBeRewritten = ({ meeting: { status, failureReason } }: MeetingDetail): boolean =>
  status === 'ready' || (status === 'failed' && failureReason === 'recap_failed')
