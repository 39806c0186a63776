import { firstSegmentOf, redirectSystemPath } from './systemPath'

test.each([
  ['orvo://record?x=1', 'held'],
  ['/debrief', 'held'],
  ['orvo:///Mac-Sign-In', 'held'],
  ['orvo://live-activity', 'held'],
  ['orvo://control/record', 'held'],
  ['orvo://expo-sharing', 'held'],
  ['orvo://%72ecord', 'held'],
  ['orvo://someone:word@record:80/now', 'held'],
  // The router opens the recorder for these too.
  ['orvo://(app)/record?start=now', 'held'],
  ['orvo:///(app)/record?start=now', 'held'],
  ['orvo:///x/../record?start=now', 'held'],
  ['orvo:///(app)/(tabs)/../record', 'held'],
  ['/x%2f..%2frecord', 'held'],
  ['/./record', 'held'],
  ['orvo:/record?start=now', 'held'],
  ['orvo:record?start=now', 'held'],
  ['orvo://x/..\\record?start=now', 'held'],
  ['orvo://rec\tord?start=now', 'held'],
  ['orvo://expo-development-client/?url=orvo%3A%2F%2Frecord%3Fstart%3Dnow', 'held'],
  ['orvo://expo-development-client/?url=https%3A%2F%2Fx.example%2Frecord', 'held'],
  ['/recap/abc', 'opened'],
  ['orvo://link?code=ABCD', 'opened'],
  ['orvo://recap/record', 'opened'],
  ['/', 'opened'],
  ['', 'opened'],
])('the link "%s" is %s', (path, outcome) => {
  const held = outcome === 'held'
  expect(redirectSystemPath({ path, initial: true })).toBe(held ? '/' : path)
  expect(redirectSystemPath({ path, initial: false })).toBe(held ? null : path)
})

test('a broken escape is read as it stands', () => {
  expect(firstSegmentOf('/RECORD%ZZ')).toBe('record%zz')
})
