import { createAppSheetStore } from './appSheet'
import { createHostStack } from './hostStack'

const rows = [{ label: 'Row', onPress: () => {} }]
const request = (title: string) => ({ title, rows })

function openStore() {
  const hosts = createHostStack()
  const leave = { 1: hosts.register(1, 'root'), 2: () => {} }
  const store = createAppSheetStore(hosts)
  let news = 0
  store.subscribe(() => (news += 1))
  const shown = () => {
    const sheet = store.snapshot()
    return sheet && [sheet.id, sheet.title, sheet.closeRequested]
  }
  return { store, hosts, leave, shown, news: () => news }
}

test('one sheet waits at most: the last asked for follows the one that closes', () => {
  const { store, shown } = openStore()
  store.show(request('first'))
  expect(shown()).toEqual([1, 'first', false])
  store.show(request('second'))
  store.show(request('third'))
  expect(shown()).toEqual([1, 'first', true])
  store.complete(1, 1)
  expect(shown()).toEqual([2, 'third', false])
  store.complete(2, 1)
  expect(shown()).toBeNull()
})

test('a chosen row drops what waits and runs in an empty store, so it may open a sheet', () => {
  const { store, shown } = openStore()
  store.show(request('first'))
  store.show(request('waiting'))
  let seenByAction: unknown = 'not run'
  store.complete(1, 1, () => {
    seenByAction = shown()
    store.show(request('of the action'))
  })
  expect(seenByAction).toBeNull()
  expect(shown()).toEqual([2, 'of the action', false])
})

test('late reports of old sheets and gone hosts change nothing', () => {
  const { store, shown, leave, news } = openStore()
  store.show(request('first'))
  store.complete(7, 1)
  store.complete(1, 9)
  store.fallBack(7, 1)
  leave[1]()
  store.complete(1, 1)
  expect(shown()).toEqual([1, 'first', false])
  expect(news()).toBe(1)
})

test('a sheet goes with the host that shows it, and at sign-out', () => {
  const { store, shown, news } = openStore()
  store.reset()
  expect(news()).toBe(0)
  store.show(request('first'))
  store.claim(7, 2)
  store.hostGone(2)
  expect(shown()).not.toBeNull()
  store.claim(1, 2)
  store.show(request('waiting'))
  store.hostGone(2)
  expect(shown()).toBeNull()
  store.show(request('another'))
  store.reset()
  expect(shown()).toBeNull()
})

test('the innermost modal route shows what is raised, else the host that came last', () => {
  const hosts = createHostStack()
  expect(hosts.top()).toBeNull()
  hosts.register(1, 'root')
  const leave = hosts.register(2, 'route')
  hosts.register(3, 'root')
  expect(hosts.top()).toBe(2)
  leave()
  expect(hosts.top()).toBe(3)
  hosts.register(1, 'root')
  expect(hosts.top()).toBe(1)
})
