import { useRef, useState } from 'react'

import type { Meeting, MeetingStatus } from '@/foundations/api/meetingRecords'
import type { RecapRewrite } from '@/foundations/api/operations'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { createStore } from '@/foundations/createStore'
import { useApiMutation } from '@/foundations/queries/useApiMutation'

import { nextWaitChange, usePassingView } from '../waits'
import {
  isStaleRefusal,
  type RecapLanguage,
  refusalWaitMs,
  regenerateErrorMessage,
  regenerateInput,
} from './rewriteWording'

/** The control that asked for a rewrite; only there a refusal is told. */
export type RewriteSource = 'panel' | 'regenerate' | 'retry' | 'speakers'
/** Where the form for feedback stands open. */
export type WriteAgainPlace = 'top' | 'drafts'

type Refusal = { from: RewriteSource; status: MeetingStatus; at: number }

export type RecapRewrites = ReturnType<typeof useRecapRewrites>

/** Has the recap of one meeting written again, once at a time, and remembers what came of it. */
export function useRecapRewrites(meeting: Meeting | null) {
  const { state, mutate, reset } = useApiMutation(
    'regenerateRecap',
    (api, { meetingId, ...input }: RecapRewrite & { meetingId: string }) =>
      api.regenerateRecap(meetingId, input),
  )
  const [refusal, setRefusal] = useState<Refusal | null>(null)
  const [place, setPlace] = useState<WriteAgainPlace | null>(null)
  // The form alone follows what is typed: drawing the page anew takes long with a long transcript.
  const [note] = useState(() => createStore(''))
  const [language, setLanguage] = useState<RecapLanguage | null>(null)
  const isNewForm = useRef(false)
  const oneAtATime = useOneAtATime()

  const { message } = usePassingView(refusal?.at ?? 0, (nowMs) =>
    // A meeting that has moved on has nothing more to do with it.
    refusal && state.status === 'error' && refusal.status === meeting?.status
      ? refusalView(state.error, refusal.at, nowMs)
      : NOTHING,
  )

  async function write(from: RewriteSource, input: RecapRewrite = {}) {
    if (!meeting) return
    setRefusal(null)
    const reply = await mutate({ ...input, meetingId: meeting.id })
    if (!reply) return setRefusal({ from, status: meeting.status, at: Date.now() })
    if (from === 'panel') {
      setPlace(null)
      note.set('')
    }
    if (from === 'panel' || from === 'regenerate') setLanguage(null)
  }

  const run = (from: RewriteSource, input?: RecapRewrite) =>
    void oneAtATime(() => write(from, input))

  /** Opens the form for feedback, or closes it. Either takes a refusal off the screen. */
  function openForm(next: WriteAgainPlace | null) {
    reset()
    setRefusal(null)
    setPlace(next)
    isNewForm.current = next !== place
    if (next === null) setLanguage(null)
  }

  return {
    running: state.status === 'running',
    refusalOf: (from: RewriteSource) => (refusal?.from === from ? message : null),
    run,
    place,
    openForm,
    /** Once for each opening: a form that comes back with a recap finds its user somewhere else. */
    takesFocus() {
      const isNew = isNewForm.current
      isNewForm.current = false
      return isNew
    },
    note,
    setLanguage,
    sendForm: () => run('panel', regenerateInput(note.get(), language)),
  }
}

const NOTHING = { message: null, nextChangeAtMs: null }

function refusalView(error: unknown, at: number, nowMs: number) {
  const elapsedMs = Math.max(0, nowMs - at)
  if (isStaleRefusal(error, elapsedMs)) return NOTHING
  const waitMs = refusalWaitMs(error)
  return {
    message: regenerateErrorMessage(error, elapsedMs),
    nextChangeAtMs: waitMs === null ? null : nextWaitChange(at + waitMs, nowMs),
  }
}
