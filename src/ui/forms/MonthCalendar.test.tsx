import { fireEvent, render, screen } from '@testing-library/react-native'

import { MonthCalendar } from './MonthCalendar'

test('months turn as far as there are days to choose, over the end of a year', () => {
  const chosen = jest.fn()
  render(
    <MonthCalendar
      today="2026-12-31"
      selected={null}
      first="2027-01-01"
      last="2027-02-10"
      onSelect={chosen}
    />,
  )
  expect(screen.getByLabelText('Thu 31 Dec')).toBeDisabled()
  expect(screen.getByLabelText('Previous month')).toBeDisabled()
  fireEvent.press(screen.getByLabelText('Next month'))
  expect(screen.getByText('January 2027')).toBeTruthy()
  fireEvent.press(screen.getByLabelText('Next month'))
  expect(screen.getByLabelText('Next month')).toBeDisabled()
  fireEvent.press(screen.getByLabelText('Thu 11 Feb 2027'))
  fireEvent.press(screen.getByLabelText('Wed 10 Feb 2027'))
  expect(chosen.mock.calls).toEqual([['2027-02-10']])
})
