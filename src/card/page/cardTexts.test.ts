import type { Card } from '@/foundations/api/accountRecords'

import { latestCard } from './cardRecord'
import { cardTitleLine, displayUrl, isWebUrl, logoCaption, zoomChatText } from './cardTexts'

test.each([
  ['the headline', { headline: 'Building Orvo', role: 'Founder' }, 'Nadia · Building Orvo'],
  [
    'role and company',
    { headline: ' ', role: 'Founder', company: 'Kestu' },
    'Nadia · Founder at Kestu',
  ],
  ['the company alone', { company: 'Kestu ' }, 'Nadia · Kestu'],
  ['nothing more', {}, 'Nadia'],
])('a card is told by its name and %s', (_what, given, line) => {
  const card = { displayName: ' Nadia ', headline: null, role: null, company: null, ...given }
  expect(cardTitleLine(card)).toBe(line)
  expect(zoomChatText({ ...card, url: 'https://a.example/c/n' })).toBe(
    `${line}\nSave my contact: https://a.example/c/n`,
  )
})

test.each([
  ['HTTPS://Orvo.example/C/n/', true, 'Orvo.example/C/n'],
  ['http://a.example//', true, 'a.example/'],
  ['https:///a', false, '/a'],
  ['https:// a', false, ' a'],
  ['ftp://a.example', false, 'ftp://a.example'],
  ['', false, ''],
])('the address %p', (address, isWeb, shown) => {
  expect(isWebUrl(address)).toBe(isWeb)
  expect(displayUrl(address)).toBe(shown)
})

test('a moving logo without a still one counts as none', () => {
  const identity = { kind: 'business', logoUrl: null, logoAnimatedUrl: 'a.gif' } as const
  expect(logoCaption(identity)).toMatch(/^Each identity has its own logo/)
  expect(logoCaption({ ...identity, logoUrl: 'a.png' })).toMatch(/^Your logo moves/)
  expect(logoCaption({ ...identity, logoUrl: 'a.png', logoAnimatedUrl: null })).toBeNull()
})

test.each([
  ['equally new', '2026-11-20T09:00:00Z', '2026-11-20T09:00:00.000Z', 'saved'],
  ['older', '2026-11-20T10:00:00Z', '2026-11-20T09:00:00Z', 'queried'],
  ['of an unreadable time', '2026-11-20T09:00:00Z', 'soon', 'queried'],
])('a saved copy that is %s', (_what, queriedAt, savedAt, shown) => {
  const card = (id: string, updatedAt: string) => ({ id, updatedAt }) as Card
  expect(latestCard(card('queried', queriedAt), card('saved', savedAt))?.id).toBe(shown)
})
