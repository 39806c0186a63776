import { useEffect, useState } from 'react'
import { StyleSheet, type View } from 'react-native'

import type { Meeting, Transcript } from '@/foundations/api/meetingRecords'
import { unavailableLine } from '@/recording/playback/playbackWording'
import { usePlayable } from '@/recording/playback/usePlayback'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { AppText } from '@/ui/text/AppText'

import {
  speakerName,
  type TranscriptTurn,
  transcriptText,
  untimedParagraphs,
} from './transcriptModel'
import { TurnBlock } from './TurnBlock'
import { TurnGroup } from './TurnGroup'

// Enough to fill a screen. A long meeting has hundreds more, which follow a group at a time: all at once
// they would never be done while the recording plays and moves the page on.
const TURNS_IN_GROUP = 40

type TranscriptLinesProps = {
  transcript: Transcript
  meeting: Meeting
  turns: readonly TranscriptTurn[]
  heardTurn: number | null
  quotedTurn: number | null
  quote: string | null
  canRename: boolean
  onName: (speaker: string) => void
  onPlay: (seconds: number) => void
  register: (index: number, view: View | null) => void
  onQuotedLayout: () => void
}

export function TranscriptLines({ transcript, meeting, turns, ...lines }: TranscriptLinesProps) {
  const allGroups = Math.ceil(turns.length / TURNS_IN_GROUP)
  const drawn = useGrowingCount(allGroups)
  // The group after the quoted line comes along with it: the page has to be long enough to scroll there.
  const isQuotedLast =
    lines.quotedTurn !== null && Math.floor(lines.quotedTurn / TURNS_IN_GROUP) === drawn - 1
  const groups = isQuotedLast ? Math.min(drawn + 1, allGroups) : drawn
  const playable = usePlayable(turns.length > 0 ? meeting.id : null)
  const missing = playable.status === 'unavailable' ? unavailableLine(playable.reason) : null

  if (turns.length === 0) {
    const paragraphs = untimedParagraphs(transcript) ?? [transcriptText(transcript, meeting.source)]
    return paragraphs.map((paragraph, index) => (
      <AppText key={index} selectable style={styles.paragraph}>
        {paragraph}
      </AppText>
    ))
  }
  return (
    <>
      {missing ? (
        <AppText variant="small" tone="muted">
          {missing}
        </AppText>
      ) : null}
      {Array.from({ length: groups }, (_, group) => {
        const first = group * TURNS_IN_GROUP
        return (
          <TurnGroup key={group}>
            {turns.slice(first, first + TURNS_IN_GROUP).map((turn, place) => {
              const index = first + place
              return (
                <TurnBlock
                  key={index}
                  index={index}
                  turn={turn}
                  name={speakerName(turn.speaker, transcript.speakers)}
                  quoted={index === lines.quotedTurn}
                  quote={index === lines.quotedTurn ? lines.quote : null}
                  heard={index === lines.heardTurn}
                  canPlay={playable.status === 'ready'}
                  canRename={lines.canRename}
                  onName={lines.onName}
                  onPlay={lines.onPlay}
                  register={lines.register}
                  onQuotedLayout={index === lines.quotedTurn ? lines.onQuotedLayout : undefined}
                />
              )
            })}
          </TurnGroup>
        )
      })}
    </>
  )
}

function useGrowingCount(total: number): number {
  const [count, setCount] = useState(1)
  useEffect(() => {
    if (count >= total) return
    const timer = setTimeout(() => setCount(count + 1))
    return () => clearTimeout(timer)
  }, [count, total])
  return Math.min(count, total)
}

const styles = StyleSheet.create({ paragraph: { maxWidth: TEXT_MEASURE } })
