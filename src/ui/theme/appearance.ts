import { useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import type { KeyValueStore } from '@/platform/storage/keyValueStore.types'

import { overrideSystemScheme } from './schemeOverride'
import { useSystemScheme } from './systemScheme'
import type { AppearancePreference, Scheme } from './tokens'

const KEY = 'orvo.appearance'

export const isAppearancePreference = (value: unknown): value is AppearancePreference =>
  value === 'light' || value === 'dark' || value === 'system'

export function resolveScheme(
  preference: AppearancePreference,
  systemScheme: string | null | undefined,
): Scheme {
  if (preference !== 'system') return preference
  return systemScheme === 'dark' ? 'dark' : 'light'
}

export function createAppearance(storage: KeyValueStore) {
  const store = createStore<{ preference: AppearancePreference; loaded: boolean }>({
    preference: 'light',
    loaded: false,
  })
  let choices = 0
  let writes: Promise<void> = Promise.resolve()
  let loading: Promise<void> | undefined

  async function readSaved() {
    const choicesBefore = choices
    let { preference } = store.get()
    try {
      const saved = await storage.get(KEY)
      preference = isAppearancePreference(saved) ? saved : 'light'
    } catch (error) {
      console.warn(`[appearance] could not read preference: ${describeError(error)}`)
      captureException(error, 'appearance.read')
    }
    // Whoever chose while this was being read has the last word.
    if (choices !== choicesBefore) preference = store.get().preference
    overrideSystemScheme(preference)
    store.set({ preference, loaded: true })
  }

  async function save(preference: AppearancePreference) {
    try {
      await storage.set(KEY, preference)
    } catch (error) {
      console.warn(`[appearance] could not save preference: ${describeError(error)}`)
      captureException(error, 'appearance.save')
    }
  }

  return {
    store,
    load: () => (loading ??= readSaved()),
    choose(preference: AppearancePreference): Promise<void> {
      choices += 1
      overrideSystemScheme(preference)
      store.set({ ...store.get(), preference })
      writes = writes.then(() => save(preference))
      return writes
    },
  }
}

const appearance = createAppearance(keyValueStore)

export const loadAppearancePreference = appearance.load
export const setAppearancePreference = appearance.choose
export const currentAppearancePreference = () => appearance.store.get().preference

const useAppearance = () =>
  useSyncExternalStore(appearance.store.subscribe, appearance.store.get, appearance.store.get)

export const useAppearancePreference = (): AppearancePreference => useAppearance().preference
export const useAppearanceLoaded = (): boolean => useAppearance().loaded
export const useColorScheme = (): Scheme =>
  resolveScheme(useAppearancePreference(), useSystemScheme())
