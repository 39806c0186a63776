import { act, renderHook } from '@testing-library/react-native'
import { router } from 'expo-router'

import * as alerts from '@/platform/notices/alerts'
import { keyValueStore } from '@/platform/storage/keyValueStore'

import {
  consentAllowed,
  createConsentMemory,
  forgetConsent,
  rememberConsent,
  requireFreshConsent,
  settleConsentMemory,
  useConsentRefusal,
  useRememberedConsent,
} from './consentMemory'
import {
  AI_PROCESSING_DISCLOSURE,
  AI_PROCESSING_DISCLOSURE_2026_10_16,
  AI_PROCESSING_DISCLOSURE_2026_11_14,
  disclosureToGrant,
  offersUpdatedPermission,
} from './disclosures'

const KEY = 'orvo.aiConsent'
const consentOf = (userId: string) => ({ userId, version: '2026-10-16' })

function storageWith(text: string | null) {
  const storage = {
    text,
    writes: 0,
    get: async () => storage.text,
    set: async (_key: string, value: string) => {
      storage.writes += 1
      storage.text = value
    },
    remove: async () => {
      storage.writes += 1
      storage.text = null
    },
  }
  return storage
}

let warn: jest.SpyInstance
beforeEach(() => {
  warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

test('each disclosure splits into its sentences', () => {
  const texts = [
    AI_PROCESSING_DISCLOSURE_2026_10_16,
    AI_PROCESSING_DISCLOSURE_2026_11_14,
    AI_PROCESSING_DISCLOSURE,
  ]
  expect(texts.map((text) => text.split(/(?<=\.) (?=[A-Z])/).length)).toEqual([4, 4, 6])
})

test.each([
  [undefined, '2026-11-14'],
  ['2026-11-14', '2026-11-14'],
  ['2026-11-15', '2026-11-15'],
  ['2026-10-16', '2026-11-15'],
])('when the backend names %s, a grant is for %s', (latest, version) => {
  expect(disclosureToGrant(latest).version).toBe(version)
})

test('Settings offers the newer permission only beside an older one that is allowed', () => {
  const state = { allowed: true, version: '2026-11-14', latestVersion: '2026-11-15' }
  expect(offersUpdatedPermission(state)).toBe(true)
  expect(offersUpdatedPermission({ ...state, version: '2026-11-15' })).toBe(false)
  expect(offersUpdatedPermission({ ...state, allowed: false })).toBe(false)
  expect(offersUpdatedPermission(undefined)).toBe(false)
})

describe('the memory', () => {
  test.each([
    [JSON.stringify({ ...consentOf('u1'), more: 1 }), consentOf('u1')],
    [JSON.stringify({ userId: 'u1', version: '' }), null],
    ['{broken', null],
    ['null', null],
    [null, null],
  ])('reads %s', async (text, expected) => {
    const memory = createConsentMemory(storageWith(text))
    expect(memory.current()).toBeUndefined()
    await memory.loadRememberedConsent()
    expect(memory.current()).toEqual(expected)
  })

  test.each(['before', 'while'])('lets a change made %s it loads win', async (moment) => {
    const memory = createConsentMemory(storageWith(JSON.stringify(consentOf('old'))))
    if (moment === 'while') void memory.loadRememberedConsent()
    memory.rememberConsent('new')
    await memory.loadRememberedConsent()
    expect(memory.current()).toEqual(consentOf('new'))
  })

  test('writes in the order of the changes, and a repeated one only once', async () => {
    const storage = storageWith(null)
    const memory = createConsentMemory(storage)
    memory.rememberConsent('u1')
    memory.rememberConsent('u1')
    memory.forgetConsent()
    memory.forgetConsent()
    memory.syncRememberedConsent('u2', true)
    memory.syncRememberedConsent('u2', undefined)
    memory.syncRememberedConsent(null, false)
    await memory.settleConsentMemory()
    expect(storage.writes).toBe(3)
    expect(JSON.parse(storage.text!)).toEqual(consentOf('u2'))
  })

  test('removes a withdrawn consent even if it could not be read, or not be removed at first', async () => {
    const storage = storageWith(JSON.stringify(consentOf('u1')))
    const memory = createConsentMemory({
      ...storage,
      get: () => Promise.reject(new Error('locked')),
      remove: jest
        .fn(storage.remove)
        .mockImplementationOnce(() => Promise.reject(new Error('full'))),
    })
    await memory.loadRememberedConsent()
    expect(memory.current()).toBeNull()
    for (const left of [JSON.stringify(consentOf('u1')), null]) {
      memory.syncRememberedConsent('u1', false)
      await memory.settleConsentMemory()
      expect(storage.text).toBe(left)
    }
    expect(warn).toHaveBeenCalledTimes(2)
  })
})

test.each([
  ['the phone remembers this user', {}, true],
  ['another user is signed in', { userId: 'u2' }, false],
  ['the backend says no', { serverAllowed: false }, false],
  [
    'the backend says yes and the phone knows nothing',
    { serverAllowed: true, remembered: null },
    true,
  ],
  ['the account is there but tells nothing', { accountReady: true }, false],
  ['a refusal came since', { freshAfterRefusal: false, serverAllowed: true }, false],
])('when %s', (_situation, changes, allowed) => {
  const situation = {
    freshAfterRefusal: true,
    serverAllowed: undefined,
    accountReady: false,
    remembered: consentOf('u1'),
    userId: 'u1',
  }
  expect(consentAllowed({ ...situation, ...changes })).toBe(allowed)
})

test('a refusal forgets the consent, starts every consent screen over and leads to the review', async () => {
  const showAlert = jest.spyOn(alerts, 'showAlert').mockImplementation(() => {})
  const dismissTo = jest.spyOn(router, 'dismissTo').mockImplementation(() => {})
  rememberConsent('u1')
  const seen: [number, string | undefined][] = []
  const { result } = renderHook(() => {
    const state = { refusals: useConsentRefusal(), remembered: useRememberedConsent() }
    seen.push([state.refusals, state.remembered?.userId])
    return state
  })
  await act(settleConsentMemory)
  expect(result.current).toEqual({ refusals: 0, remembered: consentOf('u1') })

  await act(async () => requireFreshConsent())
  await settleConsentMemory()
  expect(result.current).toEqual({ refusals: 1, remembered: null })
  expect(await keyValueStore.get(KEY)).toBeNull()
  // Nobody ever saw the refusal with the old consent, or the other way round.
  expect(seen).not.toContainEqual([0, undefined])
  expect(seen).not.toContainEqual([1, 'u1'])

  const { title, buttons } = showAlert.mock.calls[0]![0]
  expect(title).toBe('AI processing permission needed')
  buttons!.find(({ text }) => text === 'Review AI processing')!.onPress!()
  expect(dismissTo).toHaveBeenCalledWith('/card')

  await act(async () => requireFreshConsent({ alert: false }))
  expect(result.current.refusals).toBe(2)
  expect(showAlert).toHaveBeenCalledTimes(1)
  forgetConsent()
})
