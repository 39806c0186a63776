import { router } from 'expo-router'
import { useEffect, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { openInTabs } from '@/foundations/heldPage'
import { showAlert } from '@/platform/notices/alerts'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import type { KeyValueStore } from '@/platform/storage/keyValueStore.types'

import { AI_DISCLOSURE_VERSION_LEGACY_FIELD } from './disclosures'

const STORAGE_KEY = 'orvo.aiConsent'

export type RememberedConsent = { userId: string; version: string }

/**
 * What this phone remembers of the consent, so that the recorder can open before the account has
 * arrived. The backend stays the authority. The memory never waits for the phone's storage.
 */
export function createConsentMemory(storage: KeyValueStore) {
  // `undefined` until the phone's storage has answered.
  const remembered = createStore<RememberedConsent | null | undefined>(undefined)
  // Once something changed here, storage has nothing newer to tell: its own write may still be under way.
  let changed = false
  // A consent that could not be read or removed must not come back to life at the next start.
  let leftInStorage = false
  let loading: Promise<void> | undefined
  let lastWrite: Promise<void> = Promise.resolve()

  async function load() {
    try {
      const text = await storage.get(STORAGE_KEY)
      if (changed) return
      const consent = parseConsent(text)
      leftInStorage = Boolean(text) && !consent
      remembered.set(consent)
    } catch (error) {
      console.warn(`[consent] could not read the saved consent: ${describeError(error)}`)
      if (changed) return
      leftInStorage = true
      remembered.set(null)
    }
  }

  function change(next: RememberedConsent | null) {
    changed = true
    leftInStorage = false
    remembered.set(next)
    lastWrite = lastWrite.then(async () => {
      try {
        if (next) await storage.set(STORAGE_KEY, JSON.stringify(next))
        else await storage.remove(STORAGE_KEY)
      } catch (error) {
        console.warn(`[consent] could not save the consent on this phone: ${describeError(error)}`)
        if (remembered.get() === null) leftInStorage = true
      }
    })
  }

  function rememberConsent(userId: string) {
    const version = AI_DISCLOSURE_VERSION_LEGACY_FIELD
    const known = remembered.get()
    if (known?.userId === userId && known.version === version) return
    change({ userId, version })
  }

  function forgetConsent() {
    if (remembered.get() === null && !leftInStorage) return
    change(null)
  }

  return {
    loadRememberedConsent: () => (loading ??= load()),
    rememberConsent,
    forgetConsent,
    /** Mirrors the backend's answer; `undefined` means that there is none yet. */
    syncRememberedConsent(userId: string | null, allowed: boolean | undefined) {
      if (allowed === undefined || !userId) return
      if (allowed) rememberConsent(userId)
      else forgetConsent()
    },
    /** Resolves once everything changed so far has been written. Never rejects. */
    settleConsentMemory: () => lastWrite,
    current: remembered.get,
    subscribe: remembered.subscribe,
  }
}

function parseConsent(text: string | null): RememberedConsent | null {
  if (!text) return null
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch (error) {
    console.warn(`[consent] ignoring an unreadable saved consent: ${describeError(error)}`)
    return null
  }
  const { userId, version } = (value ?? {}) as Partial<Record<keyof RememberedConsent, unknown>>
  if (typeof userId !== 'string' || typeof version !== 'string') return null
  return userId && version ? { userId, version } : null
}

const memory = createConsentMemory(keyValueStore)

export const {
  loadRememberedConsent,
  rememberConsent,
  forgetConsent,
  syncRememberedConsent,
  settleConsentMemory,
} = memory

/** The remembered consent or null; `undefined` while it is not known yet. */
export function useRememberedConsent(): RememberedConsent | null | undefined {
  useEffect(() => {
    void loadRememberedConsent()
  }, [])
  return useSyncExternalStore(memory.subscribe, memory.current, memory.current)
}

/** Whether AI processing counts as allowed right now. */
export function consentAllowed(inputs: {
  /** No refusal has come since the asking screen last started over. */
  freshAfterRefusal: boolean
  serverAllowed: boolean | undefined
  /** The viewer is ready, and the account, if it has arrived, tells about AI processing. */
  accountReady: boolean
  remembered: RememberedConsent | null | undefined
  userId: string | null
}): boolean {
  if (!inputs.freshAfterRefusal) return false
  if (inputs.serverAllowed !== undefined) return inputs.serverAllowed
  if (inputs.accountReady || !inputs.userId) return false
  return inputs.remembered?.userId === inputs.userId
}

const refusals = createStore(0)

/** How many calls the backend refused for want of consent since the app started. */
export const useConsentRefusal = (): number =>
  useSyncExternalStore(refusals.subscribe, refusals.get, refusals.get)

/** The backend refused for want of consent: every consent screen starts over. */
export function requireFreshConsent({ alert = true }: { alert?: boolean } = {}): void {
  // Counted first, so that nobody who hears of the forgotten consent still trusts an older answer.
  refusals.set(refusals.get() + 1)
  forgetConsent()
  if (!alert) return
  showAlert({
    title: 'AI processing permission needed',
    message: 'Review the disclosure in My card > Your account, then retry your upload or recap.',
    buttons: [
      { text: 'Not now', style: 'cancel' },
      { text: 'Review AI processing', onPress: () => openInTabs(router, '/card') },
    ],
  })
}
