import type { Identity } from '@/foundations/api/accountRecords'
import type { Meeting, Person, PersonEvent, Recording } from '@/foundations/api/meetingRecords'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import type { ErrorDetail, OrvoApiError, Problem } from '@/foundations/errors/orvoApiError'
import { WHATSAPP_CHAT_HOST } from '@/foundations/limits/publicAddresses'

import type { MockState, StoredRecording } from './state/mockState'

type RefusalExtras = {
  requestId?: string
  cause?: unknown
  retryAfterMs?: number
  details?: ErrorDetail[]
}

/** Makes the error of a refusal; the caller throws it. */
export type MakeProblem = (
  problem: Problem,
  message: string,
  extras?: RefusalExtras,
) => OrvoApiError

type EventLink = 'meetingId' | 'reminderId' | 'followupId' | 'shareBackId'
type WithoutLinks<Event> = Event extends PersonEvent
  ? Omit<Event, 'id' | EventLink> & Partial<Pick<Event, EventLink>>
  : never
/** An event as its maker tells it; links that are left out are null. */
export type NewPersonEvent = WithoutLinks<PersonEvent>

/** What every operation and simulator of the sample backend runs in. */
export type Frame = {
  state: MockState
  /** The current instant in milliseconds. */
  now: () => number
  /** The current instant as an ISO text. */
  iso: () => string
  latencyMs: number
  newId: (prefix: string) => string
  problem: MakeProblem
  /** Answers like a server: late, refused once the account is being deleted, and with a copy. */
  respond: <T>(body: () => T | Promise<T>) => Promise<T>
  markDeletionRequested: () => void

  changed: () => void
  /** Tells the listeners at an instant at which something will have moved on by itself. */
  changeAt: (instantMs: number) => void
  subscribe: (listener: () => void) => () => void
  dispose: () => void

  requirePerson: (personId: string) => Person
  requireIdentity: (identityId: string) => Identity
  addEvent: (event: NewPersonEvent) => void
  /** Moves the last contact of a meeting's people forward to an instant. */
  touchPeople: (meeting: Meeting, at: string) => void
}

type FrameOptions = {
  state: MockState
  now: () => number
  latencyMs: number
  /** Told of each person whose last contact moved. */
  onTouched: (person: Person) => void
}

const MOCK_REQUEST_ID = 'req_mock'

export const wait = (milliseconds: number) =>
  milliseconds > 0
    ? new Promise<void>((resolve) => setTimeout(resolve, milliseconds))
    : Promise.resolve()

/** A deep copy as it would arrive over the wire. */
export const clone = <T>(value: T): T =>
  value === undefined ? value : (JSON.parse(JSON.stringify(value)) as T)

export const problem: MakeProblem = (code, message, extras) =>
  apiErrorFromProblem(code, message, { requestId: MOCK_REQUEST_ID, ...extras })

export function createFrame({ state, now, latencyMs, onTouched }: FrameOptions): Frame {
  const subscribers = new Set<() => void>()
  const changeTimers = new Set<ReturnType<typeof setTimeout>>()
  let deletionRequested = false

  const iso = () => new Date(now()).toISOString()
  const newId = (prefix: string) => `${prefix}_mock_${state.nextId++}`
  const changed = () => [...subscribers].forEach((listener) => listener())

  const changeAt = (instantMs: number) => {
    if (subscribers.size === 0) return
    const timer = setTimeout(
      () => {
        changeTimers.delete(timer)
        changed()
      },
      Math.max(0, instantMs - now()) + 1,
    )
    changeTimers.add(timer)
  }

  return {
    state,
    now,
    iso,
    latencyMs,
    newId,
    problem,
    changed,
    changeAt,

    async respond(body) {
      await wait(latencyMs)
      if (deletionRequested) {
        throw problem('account_deletion_pending', 'This account is being deleted.')
      }
      return clone(await body())
    },
    markDeletionRequested() {
      deletionRequested = true
    },

    subscribe(listener) {
      const isFirst = subscribers.size === 0
      subscribers.add(listener)
      if (isFirst) {
        // Nobody armed timers while nobody listened.
        for (const { recappingAt, readyAt, failsAt } of state.meetings.values()) {
          for (const instant of [recappingAt, readyAt, failsAt])
            if (instant != null) changeAt(instant)
        }
      }
      return () => void subscribers.delete(listener)
    },
    dispose() {
      changeTimers.forEach(clearTimeout)
      changeTimers.clear()
      subscribers.clear()
    },

    requirePerson(personId) {
      const person = state.people.get(personId)
      if (!person) throw problem('not_found', `Person ${personId} not found`)
      return person
    },
    requireIdentity(identityId) {
      const identity = state.identities.get(identityId)
      if (!identity) throw problem('not_found', 'Identity not found.')
      return identity
    },
    addEvent(event) {
      state.events.push(personEvent(newId('evt'), event))
    },
    touchPeople(meeting, at) {
      for (const { id } of meeting.people) {
        const person = state.people.get(id)
        if (!person || (person.lastContactAt !== null && person.lastContactAt >= at)) continue
        person.lastContactAt = at
        person.updatedAt = at
        onTouched(person)
      }
    },
  }
}

export const personEvent = (id: string, event: NewPersonEvent): PersonEvent => ({
  id,
  meetingId: null,
  reminderId: null,
  followupId: null,
  shareBackId: null,
  ...event,
})

/** Orders ids, dates and instants, whatever the language of the device. */
export const compareTexts = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)

const INSTANT = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})$/

/** An ISO-8601 instant that says its offset. */
export const isInstant = (text: unknown): text is string =>
  typeof text === 'string' && INSTANT.test(text) && !Number.isNaN(Date.parse(text))

export function publicRecording({ putDone: _putDone, ...recording }: StoredRecording): Recording {
  return recording
}

export const mailtoUrl = (address: string | null | undefined, subject: string, body: string) =>
  `mailto:${encodeURIComponent(address ?? '')}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`

export const whatsappUrl = (phone: string | null | undefined, text: string) =>
  `https://${WHATSAPP_CHAT_HOST}/${(phone ?? '').replace(/\D/g, '')}?text=${encodeURIComponent(text)}`
