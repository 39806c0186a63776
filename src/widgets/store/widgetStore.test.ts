import { widgetFolder } from '../testing/widgetFolder'
import type { WidgetCard } from './widgetCard'
import { OWNER_FILE, TICKET_FILE, writeWhole } from './widgetFiles'
import { createWidgetStore } from './widgetStore'

jest.mock('@/foundations/reporting/reporting', () => ({ captureException: () => {} }))

const NOW = 1_800_000_000_000
const card: WidgetCard = {
  id: 'idn',
  label: 'Work',
  name: 'Nadia Rahman',
  title: null,
  company: 'Northwind',
  url: 'https://orvo.test/nadia',
  color: '#112233',
}

let folder: ReturnType<typeof widgetFolder>
let warn: jest.SpyInstance
let ids: number
const openStore = () =>
  createWidgetStore(folder.files, folder.own, () => `id-of-16-letters-${(ids += 1)}`)
const verdict = (
  store: ReturnType<typeof openStore>,
  account: string | null = 'nadia',
  at = NOW,
) => {
  const judged = store.takeTicket(account, at)
  return judged.ok ? judged.ticket.action : judged.reason
}

beforeEach(() => {
  jest.useFakeTimers({ now: NOW })
  warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  folder = widgetFolder()
  ids = 0
})

test('widgets show the cards of the account, and are redrawn only for a change', () => {
  const store = openStore()
  store.publish(null, [card])
  expect(folder.shared.size + folder.hidden.size).toBe(0)

  store.publish('nadia', [card])
  store.publish('nadia', [card])
  expect(folder.reloads).toBe(1)
  expect(folder.snapshot()).toEqual({ version: 1, launchKey: expect.any(String), cards: [card] })
  expect(folder.hidden.get('secret')).toHaveLength(18)

  const { launchKey } = folder.snapshot()
  openStore().publish('omar', [])
  expect(folder.snapshot().cards).toEqual([])
  expect(folder.snapshot().launchKey).not.toBe(launchKey)
})

test('a ticket starts one thing once, and its copy nothing more', () => {
  const store = openStore()
  store.publish('nadia', [card])
  folder.leaveTicket()
  const copy = folder.shared.get(TICKET_FILE)!
  expect(verdict(store)).toBe('record')
  expect(verdict(store)).toBe('missing')

  folder.shared.set(TICKET_FILE, copy)
  expect(verdict(store)).toBe('forged')
  folder.leaveTicket()
  expect(verdict(openStore())).toBe('replayed')
  folder.leaveTicket({ id: 'ticket-2', createdAtMs: NOW + 12_000, action: 'debrief' })
  expect(verdict(store, 'nadia', NOW + 12_000)).toBe('debrief')
  expect(JSON.parse(folder.hidden.get('state')!).spent).toEqual([
    { id: 'ticket-2', atMs: NOW + 12_000 },
  ])
})

test.each([
  ['nobody', null, () => {}],
  ['another account', 'omar', () => {}],
  ['a folder that somebody else made', 'nadia', () => folder.shared.set(OWNER_FILE, 'else')],
  ['a use that cannot be saved', 'nadia', () => folder.failing.add('writeState')],
  ['a secret that cannot be renewed', 'nadia', () => folder.failing.add('writeSecret')],
])('a ticket for %s opens nothing and is gone', (_case, account, spoil) => {
  const store = openStore()
  store.publish('nadia', [card])
  folder.leaveTicket()
  spoil()
  expect(verdict(store, account)).toBe('forged')
  expect(folder.shared.has(TICKET_FILE)).toBe(false)
})

test('a link is trusted once, and the next links carry another key', () => {
  const store = openStore()
  store.publish('nadia', [card])
  const { launchKey } = folder.snapshot()
  expect(store.redeemKey('omar', launchKey)).toBe(false)
  expect(store.redeemKey('nadia', launchKey)).toBe(true)
  expect(store.redeemKey('nadia', launchKey)).toBe(false)

  folder.failing.add('writeState')
  expect(store.redeemKey('nadia', folder.snapshot().launchKey)).toBe(false)
})

test('after a sign-out nothing of the account is left, also if the app had been closed', () => {
  openStore().publish('nadia', [card])
  folder.leaveTicket()
  const store = openStore()
  store.clear()
  expect([...folder.shared.keys()]).toEqual([OWNER_FILE])
  expect(folder.hidden.get('secret')).toBeUndefined()
  expect(folder.hidden.get('state')).not.toContain('nadia')
  expect(folder.reloads).toBe(2)
  store.clear()
  expect(folder.reloads).toBe(2)
})

test('what cannot be read or written never stops the app, and is tried again', () => {
  const store = openStore()
  folder.failing.add('write')
  store.publish('nadia', [card])
  expect(folder.reloads).toBe(0)
  folder.failing.clear()
  store.publish('nadia', [card])
  expect(folder.snapshot().cards).toEqual([card])
  expect(warn.mock.calls.flat()).toContain(
    '[widgets] writing the snapshot failed: Error: no leave to write',
  )

  // A state that is lost makes the folder a stranger's.
  folder.hidden.set('state', '{broken')
  folder.leaveTicket()
  expect(verdict(openStore())).toBe('forged')

  for (const step of ['read', 'remove', 'readState', 'readSecret', 'reset'] as const)
    folder.failing.add(step)
  const lame = openStore()
  lame.publish('nadia', [card])
  lame.clear()
  expect(verdict(lame)).toBe('missing')
})

test('without widgets there is nothing to do', () => {
  const store = createWidgetStore(null, folder.own)
  store.publish('nadia', [card])
  store.clear()
  expect(verdict(store)).toBe('missing')
  expect(store.redeemKey('nadia', 'a key that is long enough')).toBe(false)
  expect(folder.hidden.size).toBe(0)
})

test('a file is replaced whole, and a failure leaves the old one alone', () => {
  const texts = new Map([['a', 'old']])
  let isFull = false
  const steps = {
    write: (name: string, text: string) => void texts.set(name, text),
    replace(from: string, to: string) {
      if (isFull) throw new Error('disk full')
      texts.set(to, texts.get(from)!)
      texts.delete(from)
    },
    remove: (name: string) => void texts.delete(name),
  }
  writeWhole(steps, 'a', 'new')
  isFull = true
  expect(() => writeWhole(steps, 'a', 'newer')).toThrow('disk full')
  expect([...texts]).toEqual([['a', 'new']])
})
