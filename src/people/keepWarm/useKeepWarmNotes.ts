import { useState, useSyncExternalStore } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { EmailDraft, HandoffChannel, WhatsAppDraft } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { createStore } from '@/foundations/createStore'
import { isOrvoApiError, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'

/** How long a draft is shown again instead of being written anew. */
export const KEEP_WARM_KEEP_MS = 30 * 60_000

export type KeepWarmNote = {
  kind: 'draft'
  drafts: { email: EmailDraft; whatsapp: WhatsAppDraft }
  writtenAt: number
  sent: Partial<Record<HandoffChannel, true>>
}

export type KeepWarmNoteState =
  | { kind: 'idle' | 'writing' | 'permission' }
  | KeepWarmNote
  /** There is nothing to write from yet. */
  | { kind: 'nothing' }
  | { kind: 'rate_limited' | 'error'; error: unknown }

export type KeepWarmNotes = {
  stateOf: (personId: string) => KeepWarmNoteState
  /** Never rejects; how it went is in the person's state. While one note is written, no other is. */
  write: (personId: string) => Promise<void>
  reset: (personId: string) => void
  markSent: (personId: string, channel: HandoffChannel) => void
  forget: (personId: string) => void
}

export const isFreshNote = (note: KeepWarmNoteState, now: number): boolean =>
  note.kind === 'draft' && now - note.writtenAt <= KEEP_WARM_KEEP_MS

const IDLE: KeepWarmNoteState = { kind: 'idle' }

/** The notes of one list or page. They live as long as it does and are kept nowhere else. */
export function useKeepWarmNotes(): KeepWarmNotes {
  const api = useApi()
  const offline = useIsOffline()
  const [store] = useState(() => createStore<ReadonlyMap<string, KeepWarmNoteState>>(new Map()))
  const notes = useSyncExternalStore(store.subscribe, store.get, store.get)

  const put = (personId: string, note: KeepWarmNoteState) =>
    store.set(new Map(store.get()).set(personId, note))

  return {
    stateOf: (personId) => notes.get(personId) ?? IDLE,
    async write(personId) {
      if (store.get().get(personId)?.kind === 'writing') return
      const writing: KeepWarmNoteState = { kind: 'writing' }
      put(personId, writing)
      const written = await writeNote(api, personId, offline)
      // Whatever replaced this attempt in the meantime stands.
      if (store.get().get(personId) === writing) put(personId, written)
    },
    reset: (personId) => put(personId, IDLE),
    markSent(personId, channel) {
      const note = store.get().get(personId)
      if (note?.kind !== 'draft' || note.sent[channel]) return
      put(personId, { ...note, sent: { ...note.sent, [channel]: true } })
    },
    forget(personId) {
      const others = new Map(store.get())
      if (others.delete(personId)) store.set(others)
    },
  }
}

async function writeNote(
  api: OrvoApi,
  personId: string,
  offline: boolean,
): Promise<KeepWarmNoteState> {
  try {
    if (offline) throw new OrvoApiError('network', 'No connection: keepWarm was not sent')
    const { status, email, whatsapp } = await api.generateKeepWarm(personId)
    if (status !== 'ready' || !email || !whatsapp) return { kind: 'nothing' }
    return { kind: 'draft', drafts: { email, whatsapp }, writtenAt: Date.now(), sent: {} }
  } catch (error) {
    logFailure('[api] keepWarm failed', error, 'api.mutation', { tags: { op: 'keepWarm' } })
    const problem = isOrvoApiError(error) ? error.problem : null
    if (problem === 'consent_required') return { kind: 'permission' }
    return { kind: problem === 'rate_limited' ? 'rate_limited' : 'error', error }
  }
}
