import { DAY_MS } from '@/contracts/time/spans'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { pageParameter } from '@/platform/links/pageAddress'

import { createAdminUsers, sum, type AdminUser } from './adminUsers'

export const MOCK_ADMIN_SCENARIOS = ['none', 'full', 'empty', 'error', 'loading'] as const
export type MockAdminScenario = (typeof MOCK_ADMIN_SCENARIOS)[number]

export const MOCK_ADMIN_EMAIL = 'operator@example.com'
/** Counts in a user's detail stop here. */
export const MOCK_COUNT_CAP = 1000

const STATS_LAG_MS = 4 * 60_000
const TRACKED_MS = 9 * DAY_MS
const SIGNUP_DAYS = 30
const PAGE_SIZE = 50

const TRANSCRIPTION_MICROS_PER_SECOND = 61.111111111111114
const LLM_MICROS_PER_MINUTE = 600
const RATES = {
  version: 'orvo-rates-2026-11-13',
  transcriptionUsdPerHour: 0.22,
  keytermsUsdPerHour: 0.05,
  llm: [
    { modelPrefix: 'deepseek-v4-pro', inputUsdPerMillion: 1.74, outputUsdPerMillion: 3.48 },
    { modelPrefix: 'seed-2-0-pro', inputUsdPerMillion: 0.5, outputUsdPerMillion: 3 },
  ],
}

export type AdminUserSort = 'last_active' | 'signup'
export type AdminUserQuery = {
  search?: string
  sort?: AdminUserSort
  cursor?: string | null
  limit?: number
}
export type MockAdminRoutes = Record<string, (args: Record<string, unknown>) => Promise<unknown>>
export type MockAdmin = ReturnType<typeof createMockAdmin>

/** The console that the page's address asks for. Phones have none. */
export function mockAdminFromUrl(): MockAdminScenario {
  const wanted = pageParameter('admin')
  if (wanted === '1' || wanted === 'full') return 'full'
  return wanted === 'empty' || wanted === 'error' || wanted === 'loading' ? wanted : 'none'
}

/** The backend of an operator's console, over a fixed set of invented users. */
export function createMockAdmin({
  now = Date.now,
  scenario,
}: {
  now?: () => number
  scenario: MockAdminScenario
}) {
  const users = scenario === 'full' ? createAdminUsers(now()) : []

  const statsRefreshedAt = () => (users.length === 0 ? null : iso(now() - STATS_LAG_MS))

  const me = () => ({
    isAdmin: scenario !== 'none',
    email: scenario === 'none' ? null : MOCK_ADMIN_EMAIL,
  })

  function overview() {
    const at = now()
    const signedUpWithin = (days: number) =>
      users.filter((user) => at - user.signedUpAt <= days * DAY_MS).length
    const today = Math.floor(at / DAY_MS) * DAY_MS
    return {
      generatedAt: iso(at),
      statsComplete: true,
      statsRefreshedAt: statsRefreshedAt(),
      users: {
        total: users.length,
        newLast7Days: signedUpWithin(7),
        newLast30Days: signedUpWithin(30),
        deletionPending: users.filter((user) => user.deletionPending).length,
      },
      signupsByDay: Array.from({ length: SIGNUP_DAYS }, (_, index) => {
        const start = today - (SIGNUP_DAYS - 1 - index) * DAY_MS
        const isSignupOfDay = ({ signedUpAt }: AdminUser) =>
          signedUpAt >= start && signedUpAt < start + DAY_MS
        return { date: iso(start).slice(0, 10), count: users.filter(isSignupOfDay).length }
      }),
      month: monthSoFar(users, at),
      trackingSince: users.length === 0 ? null : iso(at - TRACKED_MS),
      rateCardVersion: RATES.version,
    }
  }

  function listUsers({
    search = '',
    sort = 'last_active',
    cursor,
    limit = PAGE_SIZE,
  }: AdminUserQuery = {}) {
    const wanted = search.trim().toLowerCase()
    const found = wanted
      ? users.filter(({ email, displayName }) =>
          `${email ?? ''} ${displayName ?? ''}`.toLowerCase().includes(wanted),
        )
      : [...users].sort((a, b) =>
          sort === 'signup' ? b.signedUpAt - a.signedUpAt : b.lastActiveAt - a.lastActiveAt,
        )
    const start = Number(cursor ?? 0)
    const end = start + limit
    return {
      items: found.slice(start, end).map((user) => userRow(user, now())),
      nextCursor: end < found.length ? String(end) : null,
      order: wanted ? 'relevance' : sort,
      statsRefreshedAt: statsRefreshedAt(),
    }
  }

  function getUser(userId: string) {
    const user = users.find((candidate) => candidate.userId === userId)
    if (!user) throw apiErrorFromProblem('not_found', 'Not found.')
    return userDetail(user, now())
  }

  /** Answers as the scenario has it: with data, with a refusal, or never. */
  async function answer<Reply>(reply: () => Reply): Promise<Reply> {
    if (scenario === 'none') throw apiErrorFromProblem('not_found', 'Not found.')
    if (scenario === 'error')
      throw apiErrorFromProblem(
        'service_unavailable',
        'The admin data could not be read (mock error).',
      )
    if (scenario === 'loading') return new Promise<never>(() => {})
    return reply()
  }

  const routes = (): MockAdminRoutes => ({
    'admin/access:me': async () => me(),
    'admin/overview:get': () => answer(overview),
    'admin/users:list': (args) => answer(() => listUsers(args)),
    'admin/users:get': ({ userId }) =>
      answer(() => {
        if (typeof userId !== 'string')
          throw new TypeError('Mock admin: argument "userId" must be a string')
        return getUser(userId)
      }),
  })

  return { me, overview, listUsers, getUser, routes }
}

function userRow(user: AdminUser, at: number) {
  const lifetimeMinutes = sum(user.minutesByDay)
  return {
    userId: user.userId,
    email: user.email,
    displayName: user.displayName,
    lifetimeMinutes,
    meetings: user.meetings,
    recordings: user.recordings,
    lifetimeCostMicros: costMicrosOf(lifetimeMinutes),
    lifetimeIncomplete: user.capped || !user.counted,
    costIncludesEstimate: isCostPartlyEstimated(user, at),
    signedUpAt: iso(user.signedUpAt),
    lastActiveAt: iso(user.lastActiveAt),
    deletionPending: user.deletionPending,
  }
}

function userDetail(user: AdminUser, at: number) {
  const capped = (count: number) => Math.min(count, MOCK_COUNT_CAP)
  return {
    user: {
      userId: user.userId,
      email: user.email,
      displayName: user.displayName,
      timezone: 'Asia/Kuala_Lumpur',
      signedUpAt: iso(user.signedUpAt),
      lastActiveAt: iso(user.lastActiveAt),
      deletionPending: user.deletionPending,
      clerkIdMasked: `…${user.userId.slice(-4)}`,
    },
    counts: {
      meetings: capped(user.meetings),
      recordings: capped(user.recordings),
      people: capped(user.people),
      lifetimeMinutes: user.counted ? sum(user.minutesByDay) : null,
    },
    usage: { byMonth: usageByMonth(user, at), incomplete: user.capped },
    cost: {
      lifetime: user.counted ? lifetimeCost(user, at) : null,
      lifetimeAsOf: user.counted ? iso(at - STATS_LAG_MS) : null,
    },
    trackingSince: iso(at - TRACKED_MS),
    rates: RATES,
  }
}

function monthSoFar(users: readonly AdminUser[], at: number) {
  const today = new Date(at)
  const start = Date.UTC(today.getUTCFullYear(), today.getUTCMonth())
  const audioMinutes = sum(
    users.flatMap(({ minutesByDay }) =>
      minutesByDay.filter((_minutes, day) => at - day * DAY_MS >= start),
    ),
  )
  const aiCostMicros = costMicrosOf(audioMinutes)
  return {
    start: iso(start),
    audioMinutes,
    aiCostMicros,
    estimatedTranscriptionMicros: Math.round(aiCostMicros * 0.08),
    unpricedEvents: users.length > 0 ? 1 : 0,
    partialEvents: users.length > 0 ? 2 : 0,
    incomplete: users.some((user) => user.capped),
  }
}

function usageByMonth(user: AdminUser, at: number) {
  const minutesByMonth = new Map<string, number>()
  user.minutesByDay.forEach((minutes, day) => {
    const month = iso(at - day * DAY_MS).slice(0, 7)
    minutesByMonth.set(month, (minutesByMonth.get(month) ?? 0) + minutes)
  })
  // The days run backwards, so the months do too.
  return [...minutesByMonth]
    .reverse()
    .map(([key, minutes]) => ({ key, minutes, costMicros: costMicrosOf(minutes) }))
}

function lifetimeCost(user: AdminUser, at: number) {
  const minutes = sum(user.minutesByDay)
  const estimated = Math.round(minutes * (isCostPartlyEstimated(user, at) ? 0.3 : 0))
  const measured = minutes - estimated
  const transcriptionMicros = transcriptionMicrosOf(measured)
  const estimatedTranscriptionMicros = transcriptionMicrosOf(estimated)
  const llmMicros = measured * LLM_MICROS_PER_MINUTE
  return {
    transcriptionSeconds: measured * 60,
    transcriptionMicros,
    llmInputTokens: measured * 260,
    llmOutputTokens: measured * 60,
    llmCalls: Math.ceil(measured / 15),
    llmMicros,
    estimatedTranscriptionSeconds: estimated * 60,
    estimatedTranscriptionMicros,
    unpricedEvents: user.capped ? 1 : 0,
    partialEvents: user.capped ? 3 : 0,
    totalMicros: transcriptionMicros + llmMicros + estimatedTranscriptionMicros,
    incomplete: user.capped,
  }
}

/** Costs have been measured for a week only; what an older account used before that is estimated. */
const isCostPartlyEstimated = (user: AdminUser, at: number) => at - user.signedUpAt > 7 * DAY_MS

const transcriptionMicrosOf = (minutes: number) =>
  Math.round(minutes * 60 * TRANSCRIPTION_MICROS_PER_SECOND)

/** What minutes of audio cost, in millionths of a US dollar. */
const costMicrosOf = (minutes: number) =>
  Math.round(minutes * 60 * TRANSCRIPTION_MICROS_PER_SECOND + minutes * LLM_MICROS_PER_MINUTE)

const iso = (instantMs: number) => new Date(instantMs).toISOString()
