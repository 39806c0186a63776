import { useState, useSyncExternalStore } from 'react'

import type { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { type Answer, type QueryRequest, type QueryStore, useQueryStore } from './queryStore'
import { useStableRequests } from './useStableRequests'

export type Read = {
  /** None while an answer is awaited. */
  answer: Answer | undefined
  /** The newest value that this screen has seen; it outlives failures and reloads. */
  lastGood: { value: unknown } | undefined
}

export const shownError = ({ answer }: Read): OrvoApiError | null => answer?.error ?? null

/** Reads several queries at once, each while `live`. The results come in the order of the requests. */
export function useAnswers(requests: readonly QueryRequest[], live: boolean): Read[] {
  const store = useQueryStore()
  const keys = requests.map((request) => request.key)
  const reading = useStableRequests(`${live}\n${keys.join('\n')}`, () =>
    readingOf(store, live ? requests : []),
  )
  const answers = useSyncExternalStore(reading.subscribe, reading.answers, reading.answers)

  const [kept, setKept] = useState<ReadonlyMap<string, unknown>>(new Map())
  const lastGood = new Map<string, unknown>()
  keys.forEach((key, index) => {
    const answer = answers[index]
    if (answer && !answer.error) lastGood.set(key, answer.value)
    else if (kept.has(key)) lastGood.set(key, kept.get(key))
  })
  if (!sameEntries(kept, lastGood)) setKept(lastGood)

  return keys.map((key, index) => ({
    answer: answers[index],
    lastGood: lastGood.has(key) ? { value: lastGood.get(key) } : undefined,
  }))
}

function readingOf(store: QueryStore, requests: readonly QueryRequest[]) {
  let last: readonly (Answer | undefined)[] = []

  return {
    subscribe(changed: () => void) {
      const stops = requests.map((request) => store.read(request, changed))
      return () => stops.forEach((stop) => stop())
    },
    /** The same list until one of the answers changes. */
    answers() {
      const next = requests.map((request) => store.answerTo(request.key))
      if (next.length !== last.length || next.some((answer, index) => answer !== last[index])) {
        last = next
      }
      return last
    },
  }
}

const sameEntries = (a: ReadonlyMap<string, unknown>, b: ReadonlyMap<string, unknown>) =>
  a.size === b.size && [...a].every(([key, value]) => b.has(key) && b.get(key) === value)
