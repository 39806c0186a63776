import { randomUUID } from 'expo-crypto'

import { captureException } from '@/foundations/reporting/reporting'
import { describeFsError } from '@/recording/store/recordingErrors'

import { judgeTicket, TICKET_REMEMBER_MS, type TicketVerdict } from '../launch/tickets'
import { keyMatches } from '../launch/widgetLinks'
import { cleanedState, EMPTY_STATE, type WidgetPrivateState } from './privateState'
import type { WidgetCard } from './widgetCard'
import {
  nativeWidgetFiles,
  nativeWidgetPrivate,
  OWNER_FILE,
  SNAPSHOT_FILE,
  TICKET_FILE,
  type WidgetFiles,
  type WidgetPrivate,
} from './widgetFiles'

/** What app and widgets tell each other. Nothing here ever throws. */
export type WidgetStore = {
  /** Shows the cards of an account in the widgets. */
  publish(account: string | null, cards: readonly WidgetCard[]): void
  /** Uses up the ticket that a widget may have left. */
  takeTicket(account: string | null, now: number): TicketVerdict
  /** Answers whether a link with this key comes from a widget; each key does so once. */
  redeemKey(account: string | null, key: string | null): boolean
  /** Leaves nothing of the account in the widgets. */
  clear(): void
}

const SNAPSHOT_VERSION = 1

export const serializeSnapshot = (launchKey: string, cards: readonly WidgetCard[]): string =>
  JSON.stringify({ version: SNAPSHOT_VERSION, launchKey, cards })

const NO_WIDGETS: WidgetStore = {
  publish: () => {},
  takeTicket: () => ({ ok: false, reason: 'missing' }),
  redeemKey: () => false,
  clear: () => {},
}

export function createWidgetStore(
  files: WidgetFiles | null,
  hidden: WidgetPrivate | null,
  newId: () => string = randomUUID,
): WidgetStore {
  return files && hidden ? storeOver(files, hidden, newId) : NO_WIDGETS
}

function storeOver(files: WidgetFiles, hidden: WidgetPrivate, newId: () => string): WidgetStore {
  let cached: WidgetPrivateState | undefined
  let published: WidgetCard[] | undefined
  let lastSnapshot: string | undefined

  function state(): WidgetPrivateState {
    if (cached) return cached
    cached = EMPTY_STATE
    const text = attempt('reading the private state', hidden.readState, null)
    const stored: unknown =
      text === null ? null : attempt('parsing the private state', () => JSON.parse(text), null)
    if (typeof stored === 'object' && stored !== null) cached = cleanedState(stored)
    return cached
  }

  /** Answers whether it is saved as well; it holds for this run in any case. */
  function change(changes: Partial<WidgetPrivateState>): boolean {
    const next = { ...state(), ...changes }
    cached = next
    return succeeds('saving the private state', () => hidden.writeState(JSON.stringify(next)))
  }

  /** A widget gets a new secret only once the app is sure to know it. */
  function renewSecret(changes: Partial<WidgetPrivateState> = {}): boolean {
    const secret = newId()
    return (
      change({ ...changes, secret }) &&
      succeeds('saving the launch secret', () => hidden.writeSecret(secret))
    )
  }

  /** Answers whether the folder was ours already. What another app's run left there is not trusted. */
  function claimFolder(): boolean {
    if (state().owner === null) change({ owner: newId() })
    const owner = state().owner!
    const mark = attempt('reading the folder mark', () => files.read(OWNER_FILE), null)
    if (mark === owner) return true
    attempt(
      'making the widget folder again',
      () => {
        files.reset()
        files.write(OWNER_FILE, owner)
      },
      undefined,
    )
    lastSnapshot = undefined
    return false
  }

  function writeSnapshot(key: string, cards: readonly WidgetCard[]) {
    claimFolder()
    const snapshot = serializeSnapshot(key, cards)
    if (snapshot === lastSnapshot) return
    if (!succeeds('writing the snapshot', () => files.write(SNAPSHOT_FILE, snapshot))) return
    lastSnapshot = snapshot
    reloadWidgets()
  }

  const reloadWidgets = () => succeeds('reloading the widgets', files.reloadWidgets)
  const deleteTicket = () => succeeds('deleting the launch ticket', () => files.remove(TICKET_FILE))

  return {
    publish(account, cards) {
      if (account === null) return
      if (state().account !== account) {
        deleteTicket()
        renewSecret({ account, key: newId(), spent: [] })
      }
      const key = state().key ?? newId()
      if (key !== state().key) change({ key })

      const known = attempt('reading the launch secret', hidden.readSecret, null)
      const { secret } = state()
      if (secret === null || known !== secret) renewSecret()

      published = [...cards]
      writeSnapshot(key, published)
    },

    takeTicket(account, now) {
      const text = attempt('reading the launch ticket', () => files.read(TICKET_FILE), null)
      if (text === null) return { ok: false, reason: 'missing' }

      const isOurFolder = claimFolder()
      // Before it is judged, so that no ticket is ever judged twice.
      const isDeleted = deleteTicket()
      const { spent, secret, account: owner } = state()
      const isForAccount = isOurFolder && account !== null && account === owner
      const verdict: TicketVerdict = isForAccount
        ? judgeTicket(text, now, new Set(spent.map(({ id }) => id)), secret)
        : { ok: false, reason: 'forged' }
      if (!verdict.ok) {
        if (!isDeleted) {
          console.warn(`[widgets] a ${verdict.reason} launch ticket could not be deleted`)
        }
        return verdict
      }

      const remembered = spent.filter(({ atMs }) => now - atMs < TICKET_REMEMBER_MS)
      if (renewSecret({ spent: [...remembered, { id: verdict.ticket.id, atMs: now }] })) {
        return verdict
      }
      console.warn('[widgets] a launch ticket was refused: its use could not be saved')
      return { ok: false, reason: 'forged' }
    },

    redeemKey(account, key) {
      if (account === null || state().account !== account) return false
      if (!keyMatches(key, state().key)) return false
      const nextKey = newId()
      if (!change({ key: nextKey })) {
        console.warn('[widgets] a widget tap was refused: its use could not be saved')
        return false
      }
      if (published) writeSnapshot(nextKey, published)
      return true
    },

    clear() {
      const snapshot = attempt('reading the snapshot', () => files.read(SNAPSHOT_FILE), null)
      succeeds('deleting the snapshot', () => files.remove(SNAPSHOT_FILE))
      deleteTicket()
      change({ ...EMPTY_STATE, owner: state().owner })
      succeeds('deleting the launch secret', hidden.removeSecret)
      published = undefined
      lastSnapshot = undefined
      if (snapshot !== null) reloadWidgets()
    },
  }
}

/** One step on files that a widget, the system or a full disk may spoil at any time. */
function attempt<T>(what: string, step: () => T, fallback: T): T {
  try {
    return step()
  } catch (error) {
    console.warn(`[widgets] ${what} failed: ${describeFsError(error)}`)
    captureException(error, 'widgets.files')
    return fallback
  }
}

const succeeds = (what: string, step: () => void): boolean =>
  attempt(
    what,
    () => {
      step()
      return true
    },
    false,
  )

function open<T>(side: string, native: () => T | null): T | null {
  try {
    return native()
  } catch (error) {
    console.warn(`[widgets] ${side} is not available: ${describeFsError(error)}`)
    captureException(error, 'widgets.container')
    return null
  }
}

let appStore: WidgetStore | undefined

export const widgetStore = (): WidgetStore =>
  (appStore ??= createWidgetStore(
    open('the App Group container', nativeWidgetFiles),
    open('the private storage', nativeWidgetPrivate),
  ))
