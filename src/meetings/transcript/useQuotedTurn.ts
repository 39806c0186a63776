import { useEffect, useEffectEvent, useRef } from 'react'

import type { TranscriptSegment } from '@/foundations/api/meetingRecords'

import { type TranscriptFocus, turnIndexOfSegment } from './transcriptModel'

type QuotedTurnOptions = {
  segments: readonly TranscriptSegment[]
  focus: TranscriptFocus | null
  open: boolean
  active: boolean
  scrollToTurn: (index: number, whenMeasured: () => void) => void
}

/** The turn that somebody was sent to. Each request brings it into sight once. */
export function useQuotedTurn({ segments, focus, open, active, scrollToTurn }: QuotedTurnOptions) {
  const turn = focus && turnIndexOfSegment(segments, focus.segmentIndex)
  const nonce = focus?.nonce ?? null
  const shownNonce = useRef<number | null>(null)

  /** Does nothing until the turn has its place on the screen, so its layout asks once more. */
  function bringIntoSight() {
    if (!active || !open || turn === null || nonce === null || shownNonce.current === nonce) return
    scrollToTurn(turn, () => {
      shownNonce.current = nonce
    })
  }

  const tryNow = useEffectEvent(bringIntoSight)
  useEffect(() => tryNow(), [nonce, open, active])

  return { turn, bringIntoSight }
}
