import type { ActionItem, Recap } from '@/foundations/api/meetingRecords'
import { createStore } from '@/foundations/createStore'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'

import {
  type ActionItemChange,
  type ActionItemKey,
  applyEdit,
  changesNothing,
  findItem,
} from './actionItems'

export type ItemsAtVersion = { version: number; items: readonly ActionItem[] }

export type SaveRequest = {
  meetingId: string
  baseVersion: number
  actionItems: ActionItem[]
  /** Hears why there is no answer. */
  onError: (error: unknown) => void
}
/** Gives the recap as saved, or nothing after a failure. */
export type SaveItems = (request: SaveRequest) => Promise<Recap | undefined>

type QueuedEdit = { key: ActionItemKey; change: ActionItemChange; save: SaveItems }

export type EditFailure =
  | { kind: 'gone' }
  /** `error` is whatever the write threw. */
  | { kind: 'failed'; change: ActionItemChange; error: unknown }

export type EditState = {
  /** Not settled yet, oldest first. The one being sent stays at the head. */
  queue: readonly QueuedEdit[]
  /** The newest list that a save answered with. */
  confirmed: ItemsAtVersion | null
  failure: EditFailure | null
}

export type ActionItemEdits = ReturnType<typeof createActionItemEdits>

export const itemsOf = ({
  version,
  content,
}: Pick<Recap, 'version' | 'content'>): ItemsAtVersion => ({
  version,
  items: content.kind === 'internal' ? content.actionItems : [],
})

/** The list with everything that still waits to be saved, so that a change shows at once. */
export const shownItems = (recap: ItemsAtVersion, { queue, confirmed }: EditState) =>
  queue.reduce<readonly ActionItem[]>(
    (items, { key, change }) => applyEdit(items, key, change) ?? items,
    newerOf(recap, confirmed).items,
  )

const newerOf = (live: ItemsAtVersion, confirmed: ItemsAtVersion | null): ItemsAtVersion =>
  confirmed && confirmed.version > live.version ? confirmed : live

/**
 * The edits of one meeting's action items. The backend takes only whole lists, each for the version
 * it was made from, so they are sent one after another.
 */
export function createActionItemEdits(meetingId: string) {
  const store = createStore<EditState>({ queue: [], confirmed: null, failure: null })
  let live: ItemsAtVersion = { version: 0, items: [] }
  let draining = false

  const update = (change: Partial<EditState>) => store.set({ ...store.get(), ...change })
  const settle = (edit: QueuedEdit, more: Partial<EditState> = {}) =>
    update({ queue: store.get().queue.filter((queued) => queued !== edit), ...more })

  async function drain() {
    if (draining) return
    draining = true
    try {
      for (let next = store.get().queue[0]; next; next = store.get().queue[0]) await send(next)
    } finally {
      draining = false
    }
  }

  async function send(edit: QueuedEdit) {
    const { key, change, save } = edit
    const base = newerOf(live, store.get().confirmed)
    const actionItems = applyEdit(base.items, key, change)
    if (!actionItems) return settle(edit, { failure: { kind: 'gone' } })
    if (changesNothing(base.items[findItem(base.items, key)]!, change)) return settle(edit)

    let error: unknown = new OrvoApiError('network', 'No connection: updateRecap was not sent')
    const onError = (thrown: unknown) => void (error = thrown)
    const saved = await save({ meetingId, baseVersion: base.version, actionItems, onError })
    // What was changed later stood on this change, so it goes with it.
    if (!saved) return update({ queue: [], failure: { kind: 'failed', change, error } })

    const answer =
      saved.content.kind === 'internal' ? itemsOf(saved) : { ...saved, items: actionItems }
    const { confirmed } = store.get()
    settle(edit, { confirmed: confirmed ? newerOf(confirmed, answer) : answer })
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    /** The recap as the backend last told it; the next edit is made from it. */
    seen: (recap: ItemsAtVersion) => void (live = recap),
    change(key: ActionItemKey, change: ActionItemChange, save: SaveItems) {
      update({ queue: [...store.get().queue, { key, change, save }], failure: null })
      void drain()
    },
    /** The item that somebody was working on has left the list. */
    reportGone: () => update({ failure: { kind: 'gone' } }),
    /** Whoever has read of the last failure leaves the list. */
    forgetFailure: () => update({ failure: null }),
  }
}
