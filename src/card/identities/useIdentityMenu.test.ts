import { identityDetail, identitySheetLabels } from './useIdentityMenu'

const identity = (label: string, company?: string | null) => ({
  id: `${label}/${company}`,
  label,
  kind: company === undefined ? ('personal' as const) : ('business' as const),
  company: company ?? null,
})

test.each([
  ['different names', [identity('Me'), identity('Kestu', 'Kestu')], ['Me', 'Kestu']],
  [
    'one name twice, but for its case',
    [identity('Nadia'), identity(' nadia', 'Kestu ')],
    ['Nadia · Personal', ' nadia · Kestu'],
  ],
  [
    'nothing else to tell them apart',
    [identity('Work', null), { ...identity('Work', ''), id: 'other' }, identity('Home')],
    ['Work · Business · 1', 'Work · Business · 2', 'Home'],
  ],
])('identities with %s', (_case, identities, labels) => {
  expect([...identitySheetLabels(identities).values()]).toEqual(labels)
})

test('an identity named like its company needs no detail', () => {
  expect(identityDetail(identity('kestu ', 'Kestu'))).toBeUndefined()
  expect(identityDetail(identity('Work', 'Kestu'))).toBe('Kestu')
})
