import { Animated, Platform } from 'react-native'

import { SheetCloser, sheetMotion } from './SheetCloser'

beforeEach(() => {
  jest.useFakeTimers()
  sheetMotion.animate = false
})
afterEach(() => {
  sheetMotion.animate = true
  jest.useRealTimers()
})

function openCloser(os: typeof Platform.OS) {
  jest.replaceProperty(Platform, 'OS', os)
  const heard: unknown[] = []
  const closer = new SheetCloser(new Animated.Value(1), () => heard.push('hidden'))
  closer.listen(
    (after) => heard.push(after ?? 'dismissed'),
    () => heard.push('never shown'),
  )
  closer.mount()
  closer.watchPresentation()
  return { closer, heard }
}

test('the first close wins, and is told once', () => {
  const { closer, heard } = openCloser('android')
  const choice = () => {}
  closer.close(choice)
  closer.close()
  closer.finish()
  closer.mount()
  closer.close()
  expect(heard).toEqual(['hidden', choice])
})

test('a sheet taken away by its owner tells nothing', () => {
  sheetMotion.animate = true
  const { closer, heard } = openCloser('android')
  closer.close()
  closer.dispose()
  jest.runAllTimers()
  expect(heard).toEqual([])
})

test('on iOS what follows waits until the sheet has left the screen, but not for ever', () => {
  const prompt = openCloser('ios')
  prompt.closer.close()
  expect(prompt.heard).toEqual(['hidden'])
  prompt.closer.finish()
  expect(prompt.heard).toEqual(['hidden', 'dismissed'])

  const silent = openCloser('ios')
  silent.closer.close()
  jest.advanceTimersByTime(450)
  expect(silent.heard).toEqual(['hidden', 'dismissed'])
})

test('on iOS a sheet that did not come up is reported', () => {
  const shown = openCloser('ios')
  shown.closer.presented()
  const missing = openCloser('ios')
  jest.advanceTimersByTime(1500)
  expect(shown.heard).toEqual([])
  expect(missing.heard).toEqual(['never shown'])
})
