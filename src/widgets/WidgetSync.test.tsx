import { act, render, waitFor } from '@testing-library/react-native'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import type { Card } from '@/foundations/api/accountRecords'
import { testBackend } from '@/foundations/live/testing/testBackend'

import { widgetCard, type WidgetCard } from './store/widgetCard'
import { createWidgetStore } from './store/widgetStore'
import { widgetFolder } from './testing/widgetFolder'
import { useWidgetsSignedOut } from './useWidgetsSignedOut'
import { WidgetSync } from './WidgetSync'

const work = { id: 'work', label: 'Work', isDefault: true, archivedAt: null }
const home = { id: 'home', label: 'Home', isDefault: false, archivedAt: null }
const stored = {
  displayName: ' Nadia Rahman ',
  headline: '  ',
  role: 'Designer',
  company: 'Northwind',
  url: 'https://orvo.test/nadia',
  brandColor: ' #AABBCC ',
} as Card

test.each<[string, Partial<Card>, Partial<WidgetCard> | null]>([
  ['as stored', {}, { name: 'Nadia Rahman', title: 'Designer', color: '#aabbcc' }],
  ['with a headline', { headline: 'Makes things' }, { title: 'Makes things' }],
  [
    'with little on it',
    { role: ' ', company: '', brandColor: '#abc' },
    { title: null, company: null, color: null },
  ],
  ['without a name', { displayName: ' ' }, null],
  ['at no web address', { url: 'orvo://card' }, null],
])('a card %s', (_case, changes, shown) => {
  const entry = widgetCard(work, { ...stored, ...changes })
  if (shown) expect(entry).toMatchObject({ id: 'work', label: 'Work', ...shown })
  else expect(entry).toBeNull()
})

const session = { isLoaded: true, isSignedIn: true, userId: 'nadia' } as SessionValue
const open = () => {
  const folder = widgetFolder()
  return { folder, store: createWidgetStore(folder.files, folder.own, () => 'a'.repeat(16)) }
}

test('widgets follow the cards until the person leaves', async () => {
  const { folder, store } = open()
  const cards: Record<string, Card | null> = { work: stored, home: null }
  const { server, wrapper } = testBackend({
    'identity/me:get': () => ({ activeIdentityId: 'work' }),
    'identity/identities:list': () => [home, work],
    'cards/cards:getMine': ({ identityId }) => cards[identityId as string] ?? null,
  })
  const shown = render(
    <SessionContext.Provider value={session}>
      <WidgetSync store={store} enabled />
    </SessionContext.Provider>,
    { wrapper },
  )
  const names = () => folder.snapshot()?.cards.map((card: WidgetCard) => card.name)
  await waitFor(() => expect(names()).toEqual(['Nadia Rahman']))

  cards.home = { ...stored, displayName: 'Nadia' }
  await act(async () => server.changed())
  await waitFor(() => expect(names()).toEqual(['Nadia Rahman', 'Nadia']))

  shown.unmount()
  expect(folder.snapshot()).toBeNull()
})

test('a start that finds nobody signed in takes away what a sign-out has left', () => {
  const { folder, store } = open()
  store.publish('nadia', [])
  function Start() {
    useWidgetsSignedOut(store)
    return null
  }
  const start = (value: Partial<SessionValue>) =>
    render(
      <SessionContext.Provider value={{ ...session, ...value }}>
        <Start />
      </SessionContext.Provider>,
    )
  start({ isLoaded: false, isSignedIn: false })
  start({})
  expect(folder.snapshot()).not.toBeNull()
  start({ isSignedIn: false })
  expect(folder.snapshot()).toBeNull()
})
