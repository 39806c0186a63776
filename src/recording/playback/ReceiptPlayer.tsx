import type { Fact } from '@/foundations/api/meetingRecords'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { PLAY_THIS_MOMENT, receiptOwner, unavailableLine } from './playbackWording'
import { PlayerBar } from './PlayerBar'
import { usePlayable, usePlaybackOf, usePlayMoment, useStopPlaybackOnClose } from './usePlayback'

/** Lets people hear the words that a remembered fact stands on. */
export function ReceiptPlayer({ fact: { id, receipt } }: { fact: Fact }) {
  const owner = receiptOwner(id)
  const { meetingId, startSeconds } = receipt
  const hasMoment = receipt.current && startSeconds !== null
  const playable = usePlayable(hasMoment ? meetingId : null)
  const playback = usePlaybackOf(owner)
  const play = usePlayMoment()
  useStopPlaybackOnClose(owner)

  if (!hasMoment) return null
  if (playable.status === 'unavailable') {
    const line = unavailableLine(playable.reason)
    return line ? (
      <AppText variant="small" tone="muted">
        {line}
      </AppText>
    ) : null
  }
  if (playback && playback.phase !== 'unavailable') return <PlayerBar state={playback} />
  if (playable.status !== 'ready') return null
  return (
    <Button
      label={PLAY_THIS_MOMENT}
      icon="play.fill"
      onPress={() => play(meetingId, startSeconds, owner)}
    />
  )
}
