/*
 * Keeps the nudge choice and its time in a store in memory, backed by one entry of the device's
 * storage. Loading fills the store once; saving changes the store at once and writes afterwards,
 * one write after another. Failures of the storage end up as flags in the store and in the log,
 * not as rejected promises. The exports at the end share a single instance.
 */
import { useEffect, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import type { KeyValueStore } from '@/platform/storage/keyValueStore.types'

import { DEFAULT_NUDGE_TIME, isNudgeTime } from './nudgeTimes'

export const NUDGE_STORAGE_KEY = 'orvo.dailyNudge'

export type NudgeChoice = {
  /** null until the user has chosen. */
  choice: 'on' | 'off' | null
  /** "HH:MM" where the account lives. */
  time: string
}

export type NudgeSetting = NudgeChoice & {
  loaded: boolean
  /** It could not be read, and nothing was chosen since. */
  readFailed: boolean
  saveFailed: boolean
}

const NOT_CHOSEN: NudgeChoice = { choice: null, time: DEFAULT_NUDGE_TIME }

export function parseNudgeSetting(stored: string | null): NudgeChoice {
  if (stored === null) return NOT_CHOSEN
  let value: unknown
  try {
    value = JSON.parse(stored)
  } catch (error) {
    console.warn(`[nudge] stored setting is not JSON, starting over: ${describeError(error)}`)
  }
  // Text that was not JSON leaves `value` undefined and ends here too.
  if (typeof value !== 'object' || value === null) return NOT_CHOSEN
  // Each field falls back by itself: `on` with the time "25:00" becomes `on` at 18:30.
  const { choice, time } = value as Record<string, unknown>
  return {
    choice: choice === 'on' || choice === 'off' ? choice : null,
    time: isNudgeTime(time) ? time : DEFAULT_NUDGE_TIME,
  }
}

/** The nudge belongs to the device, not to an account. */
export function createNudgeSetting(storage: KeyValueStore) {
  const store = createStore<NudgeSetting>({
    ...NOT_CHOSEN,
    loaded: false,
    readFailed: false,
    saveFailed: false,
  })
  const patch = (changes: Partial<NudgeSetting>) => store.set({ ...store.get(), ...changes })
  // Counts the saves, so that `read` can tell whether one came while it was waiting.
  let saves = 0
  let writes: Promise<void> = Promise.resolve()
  let loading: Promise<void> | undefined

  async function read() {
    const savesBefore = saves
    let found: Partial<NudgeSetting>
    try {
      found = parseNudgeSetting(await storage.get(NUDGE_STORAGE_KEY))
    } catch (error) {
      logFailure('[nudge] could not read the setting', error, 'nudge.read')
      found = { readFailed: true }
    }
    // Whoever chose while this was being read has the last word.
    patch(saves === savesBefore ? { ...found, loaded: true } : { loaded: true })
  }

  async function write() {
    // Takes the state when its turn comes, not when `save` was called. Two quick saves may
    // therefore write the same, newest state twice, but an older one cannot end up last.
    const { choice, time, saveFailed } = store.get()
    try {
      await storage.set(NUDGE_STORAGE_KEY, JSON.stringify({ choice, time }))
      if (saveFailed) patch({ saveFailed: false })
    } catch (error) {
      logFailure('[nudge] could not save the setting', error, 'nudge.save')
      patch({ saveFailed: true })
    }
  }

  return {
    store,
    // Later calls get the promise of the first, so the storage is read once per instance, also
    // when that read failed.
    load: () => (loading ??= read()),
    /** Holds at once; the promise tells when it is written, or could not be. */
    save(changes: Partial<NudgeChoice>): Promise<void> {
      saves += 1
      patch({ ...changes, loaded: true, readFailed: false })
      // `write` catches its own errors, so one failed write does not block those queued behind it.
      writes = writes.then(write)
      return writes
    },
  }
}

const setting = createNudgeSetting(keyValueStore)

export const loadNudgeSetting = setting.load
export const saveNudgeSetting = setting.save
export const nudgeSettingSnapshot = setting.store.get

export function useNudgeSetting(): NudgeSetting {
  useEffect(() => void loadNudgeSetting(), [])
  return useSyncExternalStore(setting.store.subscribe, setting.store.get, setting.store.get)
}
