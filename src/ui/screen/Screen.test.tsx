import { fireEvent, render, screen } from '@testing-library/react-native'
import { ScrollView, Text } from 'react-native'

import { Screen, useScreenScroll, useScreenScrollPosition, useScreenUserScroll } from './Screen'

function Reader({ heard }: { heard: unknown[] }) {
  const handle = useScreenScroll()
  useScreenUserScroll(() => heard.push('drag'))
  useScreenScrollPosition((position) => heard.push(position))
  return <Text>{handle ? 'inside' : 'outside'}</Text>
}

const scrolled = {
  nativeEvent: {
    contentOffset: { x: 0, y: 40 },
    layoutMeasurement: { width: 300, height: 600 },
    contentSize: { width: 300, height: 2000 },
  },
}

test('what a screen draws hears it scroll, the footer too, and nothing outside does', () => {
  const [inFooter, outside]: unknown[][] = [[], []]
  render(
    <>
      <Screen scrollEvents footer={<Reader heard={inFooter!} />} />
      <Reader heard={outside!} />
    </>,
  )
  const view = screen.UNSAFE_getByType(ScrollView)
  fireEvent(view, 'scrollBeginDrag')
  fireEvent.scroll(view, scrolled)
  expect(inFooter).toEqual(['drag', { y: 40, viewportHeight: 600, contentHeight: 2000 }])
  expect(outside).toEqual([])
  expect(screen.getByText('outside')).toBeTruthy()
})

test('a head shows only with a place for a pinned block, which may be empty', () => {
  const head = <Text>Head</Text>
  render(<Screen head={head} />)
  expect(screen.queryByText('Head')).toBeNull()
  screen.rerender(<Screen head={head} sticky={null} />)
  expect(screen.getByText('Head')).toBeTruthy()
  expect(screen.UNSAFE_getByType(ScrollView).props.stickyHeaderIndices).toBeUndefined()
  screen.rerender(<Screen head={head} sticky={<Text>Tabs</Text>} />)
  expect(screen.UNSAFE_getByType(ScrollView).props.stickyHeaderIndices).toEqual([1])
})
