import { decideLaunch, type LaunchContext, type LaunchRequest } from './launchDecision'
import { judgeTicket } from './tickets'
import { keyMatches, parseWidgetLink } from './widgetLinks'

const NOW = 1_800_000_000_000
const SECRET = 'a-secret-of-16-c'
const ticket = (changes: object = {}) =>
  JSON.stringify({ id: 't1', createdAtMs: NOW, action: 'record', secret: SECRET, ...changes })

test.each([
  ['no ticket', null, SECRET, 'missing'],
  ['a good one', ticket(), SECRET, 'ok'],
  ['exactly ten seconds old', ticket({ createdAtMs: NOW - 10_000 }), SECRET, 'ok'],
  ['a moment older', ticket({ createdAtMs: NOW - 10_001 }), SECRET, 'stale'],
  ['two seconds ahead', ticket({ createdAtMs: NOW + 2000 }), SECRET, 'ok'],
  ['further ahead', ticket({ createdAtMs: NOW + 2001 }), SECRET, 'stale'],
  ['used before', ticket({ id: 'spent' }), SECRET, 'replayed'],
  ['used before, by somebody else', ticket({ id: 'spent', secret: 'x' }), SECRET, 'forged'],
  ['without a name', ticket({ id: undefined }), SECRET, 'malformed'],
  ['for a card', ticket({ action: 'card' }), SECRET, 'malformed'],
  ['while no secret is known', ticket({ secret: null }), null, 'forged'],
  ['with too short a secret', ticket({ secret: 'short' }), 'short', 'forged'],
  ['a list', '[]', SECRET, 'forged'],
  ['nothing in it', 'null', SECRET, 'malformed'],
  ['half a ticket', ticket().slice(0, 20), SECRET, 'malformed'],
])('a launch ticket, %s', (_case, text, secret, expected) => {
  const verdict = judgeTicket(text, NOW, new Set(['spent']), secret)
  expect(verdict.ok ? 'ok' : verdict.reason).toBe(expected)
})

const link = (action: string, key: string | null = null, identityId: string | null = null) => ({
  action,
  key,
  identityId,
})
test.each([
  ['orvo://control/record?key=abc', link('record', 'abc')],
  ['  ORVO://Control/CARD/?identity=idn%201&key=#top ', link('card', null, 'idn 1')],
  ['orvo://control/debrief?key=one&=x&lost&bad=%zz&key=a+b=c', link('debrief', 'a+b=c')],
  ['orvo://control/recording', null],
  ['orvo://control/record/now', null],
  ['https://control/record', null],
])('the link %s', (text, expected) => {
  expect(parseWidgetLink(text)).toEqual(expected)
})

test('only a long key that is the current one opens anything', () => {
  expect(keyMatches(SECRET, SECRET)).toBe(true)
  expect(keyMatches('short', 'short')).toBe(false)
  expect(keyMatches(null, null)).toBe(false)
  expect(keyMatches(SECRET, null)).toBe(false)
})

const decide = (request: Partial<LaunchRequest>, context: Partial<LaunchContext> = {}) => {
  const decision = decideLaunch(
    { action: 'record', trusted: true, ...request },
    { signedIn: true, pathname: '/', recording: false, ...context },
  )
  if (decision.open === 'nothing') return decision.reason
  return decision.open === 'card' ? `card of ${decision.switchTo}` : decision.open
}
test.each([
  ['a widget records', {}, {}, 'record'],
  ['a widget debriefs', { action: 'debrief' }, {}, 'debrief'],
  ['anybody records', { trusted: false }, {}, 'untrusted'],
  ['nobody is signed in', {}, { signedIn: false, pathname: '/record' }, 'signed_out'],
  ['a recording runs elsewhere', {}, { recording: true }, 'busy'],
  ['a file is imported', {}, { pathname: '/import' }, 'busy'],
  ['the record screen shows', {}, { pathname: '/record', recording: true }, 'press_recorder'],
  ['anybody presses there', { trusted: false }, { pathname: '/record' }, 'untrusted'],
  ['a debrief on the record screen', { action: 'debrief' }, { pathname: '/record' }, 'busy'],
  ['a card', { action: 'card', identityId: 'idn' }, {}, 'card of idn'],
  ['the card of nobody in particular', { action: 'card' }, {}, 'card of null'],
  [
    'anybody asks for a card',
    { action: 'card', identityId: 'idn', trusted: false },
    {},
    'card of null',
  ],
] as const)('a launch when %s', (_case, request, context, expected) => {
  expect(decide(request, context)).toBe(expected)
})
