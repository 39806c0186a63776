// First, since it takes the place of modules that the others load.
import { aMoment } from './testing/onPhone'

import { act, fireEvent } from '@testing-library/react-native'
import { router } from 'expo-router'
import { renderRouter, screen } from 'expo-router/testing-library'
import { Platform } from 'react-native'

import { MEETINGS_SEARCH } from '@/meetings/list/meetingsWording'
import { PEOPLE_WORDING } from '@/people/list/peopleWording'
import { phone, tapNotification } from '@/platform/testing/phoneInMemory'
import { planLimitNotices } from '@/recording/recorder/limitNoticesAhead'

import { startApp } from './start'

test('on a phone the app opens on Today, and the recorder above it', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
  fireEvent.press(screen.getAllByLabelText('Record a conversation')[0]!)
  await aMoment()
  expect(app.getPathname()).toBe('/record')
  expect(screen.getByText('Allow AI processing?')).toBeTruthy()
})

test('the tabs out of sight follow a second after the first, or as soon as they are opened', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  const isThere = (label: string) =>
    screen.queryAllByLabelText(label, { includeHiddenElements: true }).length > 0
  const lists = () => [PEOPLE_WORDING.searchLabel, MEETINGS_SEARCH.label].map(isThere)
  await act(() => jest.advanceTimersByTimeAsync(500))
  expect(lists()).toEqual([false, false])

  act(() => router.push('/(app)/(tabs)/(meetings)/recap/mtg_lena'))
  act(() => router.back())
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(meetings)'])
  await act(() => jest.advanceTimersByTimeAsync(400))
  expect(lists()).toEqual([false, true])
  await aMoment()
  expect(lists()).toEqual([true, true])
})

test('notices of a recording that ended with the app never ring', async () => {
  const system = jest.replaceProperty(Platform, 'OS', 'android')
  planLimitNotices(0)
  await aMoment()
  expect(phone.planned.size).toBe(2)
  startApp()
  await aMoment()
  expect(phone.planned.size).toBe(0)
  system.restore()
})

test('on a phone a recap opens with what it asks of its user, and with its transcript', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  renderRouter('src/routes', { initialUrl: '/recap/mtg_lena' })
  await aMoment()
  await aMoment()
  fireEvent.press(
    screen.getByRole('checkbox', { name: 'Mark done: Share two customer references' }),
  )
  await aMoment()
  expect(screen.getByRole('checkbox', { name: 'Done: Share two customer references' })).toBeTruthy()
  fireEvent.press(screen.getByRole('tab', { name: 'Transcript' }))
  await aMoment()
  expect(screen.getByText(/^About forty/)).toBeTruthy()
  expect(screen.queryByRole('checkbox', { name: /^Done/ })).toBeNull()
})

test('a tap on a reminder leads to Today, but not away from a recording', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  phone.openedBy = 'orvo-today:2026-03-01'
  const app = renderRouter('src/routes', { initialUrl: '/settings' })
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
  expect(phone.openedBy).toBeNull()

  act(() => router.push('/people'))
  act(() => router.push('/settings'))
  await aMoment()
  act(() => tapNotification('orvo-reminder:r1@2026-03-02T09:00:00.000Z#1a47e90b'))
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])

  act(() => router.push('/record'))
  await aMoment()
  act(() => tapNotification('orvo-today:2026-03-02'))
  await aMoment()
  expect(app.getPathname()).toBe('/record')
  expect(phone.openedBy).toBeNull()
})

test.each([
  ['another tab', ['/(app)/(tabs)/(today)/person/per_lena', '/people']],
  ['a page above Today', ['/(app)/(tabs)/(today)/person/per_lena']],
  ['the settings above such a page', ['/(app)/(tabs)/(today)/person/per_lena', '/settings']],
])('a tap on a reminder leads to Today from %s', async (_where, way) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  for (const step of way) {
    act(() => router.push(step as '/'))
    await aMoment()
  }
  act(() => tapNotification('orvo-today:2026-03-02'))
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
  expect(router.canDismiss()).toBe(false)
})

test.each([
  ['/nowhere', undefined, ['(app)', '(tabs)', '(today)']],
  ['/admin', undefined, ['(app)', '(tabs)', '(today)']],
  ['/mac-sign-in', 'Back to Today', ['(app)', '(tabs)', '(today)']],
  ['/oauth/callback', 'Back to Calendars', ['(app)', 'settings', 'calendars']],
])('from %s an open app is found again, not opened twice', async (address, label, segments) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  act(() => router.push(address as '/'))
  await aMoment()
  if (label) fireEvent.press(screen.getByText(label))
  await aMoment()
  expect(app.getSegments()).toEqual(segments)
  const open = JSON.stringify(app.getRouterState())
  expect(open.match(/"name":"\(tabs\)"/g)).toHaveLength(1)
})

test.each([
  ['/link', 'Cancel', '/'],
  ['/oauth/callback', 'Back to Calendars', '/settings/calendars'],
])('a phone that %s opened finds the way into the app', async (address, label, path) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: address })
  await aMoment()
  fireEvent.press(screen.getByText(label))
  await aMoment()
  expect(app.getPathname()).toBe(path)
  if (path !== '/') act(() => router.back())
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
})

test('the card is edited in one place, also from another tab', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/card/edit' })
  await aMoment()
  await aMoment()
  fireEvent.changeText(screen.getByLabelText('Headline'), 'Half a thought')
  act(() => router.navigate('/(app)/(tabs)/(today)'))
  act(() => router.push('/settings/identities'))
  await aMoment()
  fireEvent.press(screen.getByRole('button', { name: 'Actions for Personal' }))
  await aMoment()
  fireEvent.press(screen.getByRole('button', { name: 'Edit card' }))
  await aMoment()
  expect(app.getPathname()).toBe('/card/edit')

  act(() => router.navigate('/card'))
  await aMoment()
  fireEvent.press(screen.getAllByRole('button', { name: 'Edit card' }).at(-1)!)
  await aMoment()
  expect(app.getPathname()).toBe('/card/edit')
  expect(screen.getAllByLabelText('Headline').map(({ props }) => props.value)).toEqual([
    'Half a thought',
  ])
})

test.each([
  ['Record a conversation', '/record'],
  ['Open the recap of Intro call with Marco Silva', '/recap/mtg_marco'],
  ['Settings', '/settings'],
])('a quick double tap on "%s" opens one page', async (label, path) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  const control = screen.getAllByLabelText(label)[0]!
  fireEvent.press(control)
  await act(() => jest.advanceTimersByTimeAsync(120))
  fireEvent.press(control)
  await aMoment()
  expect(app.getPathname()).toBe(path)
  act(() => router.back())
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
})

test('a person added under People opens there', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/people' })
  await aMoment()
  await aMoment()
  fireEvent.press(screen.getByRole('button', { name: 'Add a person' }))
  await aMoment()
  fireEvent.changeText(screen.getByLabelText('Name'), 'Ann Lee')
  fireEvent.press(screen.getByText('Save person'))
  await aMoment()
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(people)', 'person', '[personId]'])
  act(() => router.back())
  expect(app.getSegments().slice(0, 3)).toEqual(['(app)', '(tabs)', '(people)'])
})

test('a face is read out on its person’s page, but is no stop of its own in a row', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  renderRouter('src/routes', { initialUrl: '/people' })
  await aMoment()
  await aMoment()
  const face = () => screen.queryByRole('image', { name: 'Lena Okafor' })
  expect(face()).toBeNull()
  fireEvent.press(screen.getByRole('button', { name: /^Lena Okafor/ }))
  await aMoment()
  expect(face()).toBeTruthy()
})
