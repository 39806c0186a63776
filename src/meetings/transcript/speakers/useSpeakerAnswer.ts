import { useRef, useState } from 'react'

import type { Transcript } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'

export type SpeakerAnswer = { kind: 'speaker'; speaker: string } | { kind: 'none' }

export type SpeakerAnswerHandle = {
  answer: (answer: SpeakerAnswer) => void
  running: boolean
  /** What is being saved. */
  target: SpeakerAnswer | null
  error: unknown
}

/** Saves which voice is the user's, and hands on the transcript as it is then. */
export function useSpeakerAnswer(
  meetingId: string,
  onAnswered: (transcript: Transcript) => void,
): SpeakerAnswerHandle {
  const [target, setTarget] = useState<SpeakerAnswer | null>(null)
  // Read at the moment of the tap: a second one comes before the buttons are switched off.
  const saving = useRef(false)
  const { state, mutate } = useApiMutation(
    'answerWhichSpeakerIsYou',
    (api, answer: SpeakerAnswer) =>
      answer.kind === 'none'
        ? api.noneIsMe(meetingId)
        : api.relabelSpeaker(meetingId, answer.speaker, { kind: 'user' }),
  )

  async function save(answer: SpeakerAnswer) {
    if (saving.current) return
    saving.current = true
    setTarget(answer)
    const transcript = await mutate(answer)
    saving.current = false
    if (transcript) onAnswered(transcript)
  }

  const running = state.status === 'running'
  return {
    answer: (answer) => void save(answer),
    running,
    target: running ? target : null,
    error: state.error,
  }
}
