import { createMockAdmin, type MockAdminScenario } from './admin'

const NOW = Date.parse('2026-03-15T12:00:00Z')
const DAY_MS = 86_400_000
const userId = (index: number) =>
  `00000000-0000-4000-8000-${(index + 1).toString(16).padStart(12, '0')}`
const admin = (scenario: MockAdminScenario) => createMockAdmin({ now: () => NOW, scenario })
const call = (scenario: MockAdminScenario, path: string, args = {}) =>
  admin(scenario).routes()[path]?.(args)

test('nobody but an operator gets in', async () => {
  expect(await call('none', 'admin/access:me')).toEqual({ isAdmin: false, email: null })
  await expect(call('none', 'admin/overview:get')).rejects.toMatchObject({ problem: 'not_found' })
  await expect(call('error', 'admin/users:list')).rejects.toMatchObject({
    problem: 'service_unavailable',
  })
})

test('while the console loads, only the access check answers', async () => {
  expect(await call('loading', 'admin/access:me')).toMatchObject({ isAdmin: true })
  const settled = jest.fn()
  void call('loading', 'admin/overview:get')?.finally(settled)
  await new Promise(setImmediate)
  expect(settled).not.toHaveBeenCalled()
})

test('an empty console has no figures to date', () => {
  const { signupsByDay, ...overview } = admin('empty').overview()
  expect(overview).toMatchObject({ statsRefreshedAt: null, trackingSince: null })
  expect(signupsByDay).toHaveLength(30)
  expect([signupsByDay[0]?.date, signupsByDay[29]?.date]).toEqual(['2026-02-14', '2026-03-15'])
  expect(admin('empty').listUsers()).toMatchObject({ items: [], nextCursor: null })
})

test('the users fill four pages, most recently active first', () => {
  const { listUsers } = admin('full')
  const pages = [undefined, '10', '20', '30'].map((cursor) => listUsers({ cursor, limit: 10 }))
  expect(pages.map((page) => page.nextCursor)).toEqual(['10', '20', '30', null])
  const rows = pages.flatMap((page) => page.items)
  expect(new Set(rows.map((row) => row.userId)).size).toBe(32)
  const activity = rows.map((row) => row.lastActiveAt)
  expect(activity).toEqual(activity.toSorted().reverse())
  expect(listUsers({ search: '  ' }).order).toBe('last_active')
  expect(listUsers({ search: ' FELIX ' })).toMatchObject({
    order: 'relevance',
    items: [{ userId: userId(31), displayName: null }],
  })
})

test('the figures of one user add up', () => {
  const { getUser, listUsers } = admin('full')
  const row = listUsers().items.find((user) => user.userId === userId(2))
  const { counts, usage, cost } = getUser(userId(2))
  expect(counts).toMatchObject({ people: 1000, lifetimeMinutes: row?.lifetimeMinutes })
  expect(usage.byMonth.map(({ key }) => key)).toEqual(['2026-02', '2026-03'])
  expect(usage.byMonth.reduce((total, { minutes }) => total + minutes, 0)).toBe(
    row?.lifetimeMinutes,
  )
  const { lifetime } = cost
  expect(lifetime).toMatchObject({ unpricedEvents: 1, partialEvents: 3, incomplete: true })
  expect(
    (lifetime?.transcriptionSeconds ?? 0) + (lifetime?.estimatedTranscriptionSeconds ?? 0),
  ).toBe((row?.lifetimeMinutes ?? 0) * 60)
  expect(getUser(userId(5))).toMatchObject({
    counts: { lifetimeMinutes: null },
    cost: { lifetime: null, lifetimeAsOf: null },
  })
})

test('the sample users are the same at every start', () => {
  // The first draws of the generator, worked out with exact integers.
  let state = 7n
  const draw = () => {
    state = (state * 1_103_515_245n + 12_345n) % 2n ** 31n
    return Number(state) / 2 ** 31
  }
  const signedUpAt = NOW - (Math.floor(draw() * 60) + 1) * DAY_MS - Math.floor(draw() * DAY_MS)
  expect(admin('full').getUser(userId(0)).user.signedUpAt).toBe(new Date(signedUpAt).toISOString())
  expect(admin('full').overview().users).toMatchObject({ total: 32, deletionPending: 1 })
})

test('a user is asked for by a known id', async () => {
  await expect(call('full', 'admin/users:get', { userId: 'nobody' })).rejects.toMatchObject({
    problem: 'not_found',
    message: 'Not found.',
  })
  await expect(call('full', 'admin/users:get')).rejects.toThrow(
    'Mock admin: argument "userId" must be a string',
  )
})
