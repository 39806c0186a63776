/*
 * Simulates the Macs of an account in two parts. `createMockMacs` holds the linked Macs, one
 * request waiting for approval and the notices of recent sign-ins, all in memory private to one
 * call. `createMockMacSignIn` holds no list and learns the number of linked Macs through
 * `linkedCount`. A scenario picks the starting state of the first and the outcome of the second,
 * and both refuse at the same limit.
 */
import { DAY_MS, MINUTE_MS } from '@/contracts/time/spans'
import type { LinkedMac, MacLinkRequest, SignInNotice } from '@/foundations/api/accountRecords'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { clone, wait, type MakeProblem } from '../frame'
import { ACCOUNT_HOLDER } from '../state/sampleCast'

/**
 * The type below is derived from this list. A new scenario also needs an entry in the count table
 * of `sampleMacs`.
 */
export const MOCK_MACS_SCENARIOS = ['none', 'linked', 'limit', 'signed_in'] as const
export type MockMacsScenario = (typeof MOCK_MACS_SCENARIOS)[number]

export const MOCK_MAC_SIGN_IN_SCENARIOS = [
  'ok',
  'limit',
  'rate_limited',
  'offline',
  'deleting',
  'slow',
] as const
export type MockMacSignInScenario = (typeof MOCK_MAC_SIGN_IN_SCENARIOS)[number]

export const MOCK_MAC_LIMIT = 10
/**
 * Written in the form `normalisedCode` returns, capitals with a hyphen after the fourth, since
 * requests are matched by exact comparison.
 */
export const MOCK_PENDING_CODE = 'MPTW-RXZL'
/** Has the length and letters of a real code, and opens nothing. */
export const MOCK_SIGN_IN_CODE = `orvo_sample_${'NOTAREALCODE'.padEnd(39, 'X')}`

const SIGN_IN_CODE_SECONDS = 120
const SLOW_SIGN_IN_MS = 3000

/** Without vowels and digits a code can neither spell a word nor be misread. */
const LINK_CODE = /^[BCDFGHJKLMNPQRSTVWXZ]{8}$/

/**
 * Shared by the sample Mac and the set of unseen sign-ins; the notice appears only because both
 * use this id.
 */
const SIGNED_IN_MAC_ID = '5a3c0de1-7b42-4c1e-9f60-2d8e4b7a9c10'
const SIGNED_IN_MAC_NAME = `${ACCOUNT_HOLDER.firstName}’s MacBook Pro`

const limitReached = `You have ${MOCK_MAC_LIMIT} Macs linked. Unlink one in Settings first.`

/**
 * Instants are milliseconds here, so they compare directly with the clock; `inspect` turns them
 * into ISO texts.
 */
type LinkRequest = {
  userCode: string
  deviceName: string
  requestedAt: number
  expiresAt: number
  status: 'pending' | 'approved' | 'denied'
  /** The Mac that its approval linked. */
  deviceId: string | null
}

type MacLinkInspection = { status: 'found'; request: MacLinkRequest } | { status: 'not_found' }

type MockMacsParts = { now: () => number; changed: () => void; problem: MakeProblem }

/** The Macs linked to the account, and one more that waits to be linked. */
export function createMockMacs(
  { now, changed, problem }: MockMacsParts,
  scenario: MockMacsScenario = 'none',
) {
  const createdAt = now()
  const iso = (instantMs: number) => new Date(instantMs).toISOString()

  // Reassigned when Macs are unlinked, so the methods must read this variable and not keep the
  // array.
  let macs = sampleMacs(scenario, createdAt)
  const unseenSignIns = new Set(scenario === 'signed_in' ? [SIGNED_IN_MAC_ID] : [])
  const requests: LinkRequest[] = [
    {
      userCode: MOCK_PENDING_CODE,
      deviceName: SIGNED_IN_MAC_NAME,
      requestedAt: createdAt - MINUTE_MS,
      expiresAt: createdAt + 9 * MINUTE_MS,
      status: 'pending',
      deviceId: null,
    },
  ]

  // Gives back the stored request itself, so `decide` can change it. A code of the wrong form
  // becomes null and matches nothing, and a request is already gone at the instant it expires.
  const findRequest = (typedCode: string, status: LinkRequest['status']) => {
    const userCode = normalisedCode(typedCode)
    return requests.find(
      (request) =>
        request.userCode === userCode && request.expiresAt > now() && request.status === status,
    )
  }

  const requireLinked = (macId: string) => {
    if (!macs.some(({ id }) => id === macId)) throw problem('not_found', 'That Mac is not linked.')
  }

  return {
    // Looks for pending requests only, so a code that was approved or denied reads as not found.
    inspect(typedCode: string): MacLinkInspection {
      const request = findRequest(typedCode, 'pending')
      if (!request) return { status: 'not_found' }
      const { userCode, deviceName, requestedAt, expiresAt } = request
      return {
        status: 'found',
        request: {
          userCode,
          deviceName,
          platform: 'macos',
          requestedAt: iso(requestedAt),
          expiresAt: iso(expiresAt),
        },
      }
    },

    decide<Decision extends 'approved' | 'denied'>(
      typedCode: string,
      decision: Decision,
    ): { status: Decision | 'not_found' } {
      // Comes before the lookup, so at the limit any code gets this refusal. Denying stays
      // possible, as it adds no Mac.
      if (decision === 'approved' && macs.length >= MOCK_MAC_LIMIT) {
        throw problem('invalid_state', limitReached)
      }
      // Denying a code that was just approved takes the approval back.
      const request =
        (decision === 'denied' ? findRequest(typedCode, 'approved') : undefined) ??
        findRequest(typedCode, 'pending')
      // The code is malformed, unknown, expired or already decided.
      if (!request) return { status: 'not_found' }

      request.status = decision
      if (decision === 'denied') {
        // For a request that was never approved `deviceId` is null, which equals no Mac's id, so
        // the list keeps all its entries.
        macs = macs.filter(({ id }) => id !== request.deviceId)
      } else {
        // The last seven digits of the clock follow a 9 to fill the first group of the id:
        // 1750000123456 gives 90123456. The 9 keeps it apart from the sample Macs, whose ids start
        // with 0.
        const digits = String(now()).slice(-7).padStart(7, '0')
        request.deviceId = `9${digits}-0000-4000-8000-000000000000`
        // The newest Mac goes first, as in the sample list.
        macs.unshift({
          id: request.deviceId,
          name: request.deviceName,
          platform: 'macos',
          linkedAt: iso(now()),
          lastUsedAt: null,
          capabilities: { webSession: false },
        })
      }
      changed()
      return { status: decision }
    },

    // A copy goes out because `decide` adds to the array in place, which would otherwise show up
    // in lists already handed out.
    list: (): { devices: LinkedMac[] } => ({ devices: clone(macs) }),

    unlink(macId: string) {
      requireLinked(macId)
      macs = macs.filter(({ id }) => id !== macId)
      // The notice goes with its Mac.
      unseenSignIns.delete(macId)
      changed()
    },

    unlinkAll(): number {
      // Counted before the list is emptied, as the count is the answer.
      const unlinked = macs.length
      macs = []
      unseenSignIns.clear()
      changed()
      return unlinked
    },

    // Built on each call from the Macs still linked, so a notice needs both its id in the set and
    // its Mac in the list. The time of signing in is the time of linking.
    signInNotices: (): { notices: SignInNotice[] } => ({
      notices: macs
        .filter(({ id }) => unseenSignIns.has(id))
        .map(({ id, name, linkedAt }) => ({ deviceId: id, name, signedInAt: linkedAt })),
    }),

    // Marks the sign-in as seen and leaves the Mac linked. A Mac that is not linked is refused,
    // but dismissing twice is accepted.
    dismissSignInNotice(macId: string) {
      requireLinked(macId)
      unseenSignIns.delete(macId)
      changed()
    },
  }
}

function sampleMacs(scenario: MockMacsScenario, createdAt: number): LinkedMac[] {
  const iso = (instantMs: number) => new Date(instantMs).toISOString()
  // "signed_in" counts one here; the Mac that just signed in is added below and makes two.
  const count = { none: 0, linked: 2, limit: MOCK_MAC_LIMIT, signed_in: 1 }[scenario]

  // The index fills one digit at each end of the id, so it may not pass 9, which is just enough
  // for the limit of ten. Names beyond the first two are numbered from one: index 2 gives 'Mac 3'.
  // Links date back 3, 6, 9 days and so on, newest first.
  const macs = Array.from({ length: count }, (_, index): LinkedMac => ({
    id: `0000000${index}-0000-4000-8000-00000000000${index}`,
    name: ['Studio Mac', 'MacBook Air'][index] ?? `Mac ${index + 1}`,
    platform: 'macos',
    linkedAt: iso(createdAt - 3 * (index + 1) * DAY_MS),
    lastUsedAt: index === 0 ? iso(createdAt - 60 * MINUTE_MS) : null,
    capabilities: { webSession: false },
  }))
  if (scenario === 'signed_in') {
    macs.unshift({
      id: SIGNED_IN_MAC_ID,
      name: SIGNED_IN_MAC_NAME,
      platform: 'macos',
      linkedAt: iso(createdAt - 20 * MINUTE_MS),
      lastUsedAt: iso(createdAt - MINUTE_MS),
      capabilities: { webSession: true },
    })
  }
  return macs
}

/** People type the code with or without its hyphen, in any case. */
function normalisedCode(typedCode: string): string | null {
  // 'mptw rxzl' becomes 'MPTWRXZL' and then 'MPTW-RXZL'. Only spaces and hyphens are dropped; any
  // other sign stays in and fails the pattern.
  const letters = typedCode.toUpperCase().replace(/[\s-]/g, '')
  return LINK_CODE.test(letters) ? `${letters.slice(0, 4)}-${letters.slice(4)}` : null
}

/** Approves a Mac that asks to sign in through the browser. */
export function createMockMacSignIn(
  { problem }: { problem: MakeProblem },
  scenario: MockMacSignInScenario,
  linkedCount: () => number,
) {
  return {
    // The argument is ignored; the scenario and the count alone decide the outcome.
    async approve(_request?: unknown): Promise<{ code: string; expiresIn: number }> {
      // "slow" only delays. It then passes the same checks, and the count is read after the wait,
      // so a Mac linked meanwhile is included.
      if (scenario === 'slow') await wait(SLOW_SIGN_IN_MS)
      if (scenario === 'limit' || linkedCount() >= MOCK_MAC_LIMIT) {
        throw problem('invalid_state', `DeviceLimitError: ${limitReached}`)
      }
      if (scenario === 'rate_limited') {
        throw problem('rate_limited', 'Too many sign-ins. Try again later.')
      }
      if (scenario === 'deleting') {
        throw problem('account_deletion_pending', 'This account is being deleted.')
      }
      // Thrown directly and not through `problem`, because a lost connection brings no answer that
      // could name one.
      if (scenario === 'offline') {
        throw new OrvoApiError('network', 'No response: TypeError: Failed to fetch')
      }
      return { code: MOCK_SIGN_IN_CODE, expiresIn: SIGN_IN_CODE_SECONDS }
    },
  }
}
