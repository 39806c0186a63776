import { renderHook, waitFor } from '@testing-library/react-native'

import { testBackend } from '@/foundations/live/testing/testBackend'

import { useIdentities } from './useIdentities'

const identity = (label: string, more = {}) => ({
  id: label.toLowerCase(),
  label,
  isDefault: false,
  archivedAt: null,
  ...more,
})
const home = identity('Home', { isDefault: true })
const old = identity('Old', { archivedAt: '2026-01-01T00:00:00Z' })
const work = identity('Work')
const acme = identity('Acme')

test.each([
  ['the chosen one is active', [work, acme, old, home], 'acme', ['Home', 'Acme', 'Work'], 'Acme'],
  ['an archived one hands over to the default', [work, old, home], 'old', ['Home', 'Work'], 'Home'],
  ['a single one leaves nothing to switch', [old, home], 'home', ['Home'], 'Home'],
  ['without a default none is active', [work], 'gone', ['Work'], undefined],
])('%s', async (_case, all, activeIdentityId, labels, active) => {
  const { wrapper } = testBackend({
    'identity/me:get': () => ({ activeIdentityId }),
    'identity/identities:list': ({ includeArchived }) =>
      includeArchived ? all : all.filter((one) => !one.archivedAt),
  })
  const { result } = renderHook(useIdentities, { wrapper })
  await waitFor(() => expect(result.current.me.status).toBe('success'))
  await waitFor(() => expect(result.current.allIdentities).toHaveLength(all.length))

  expect(result.current.identities.map(({ label }) => label)).toEqual(labels)
  expect(result.current.active?.label).toBe(active)
  expect(result.current.switchable).toBe(labels.length > 1)
})
