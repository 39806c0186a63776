import {
  bulkDeleteFailureBody,
  couldNotDeletePeopleTitle,
  deleteMeetingsTitle,
  deletePeopleBody,
} from './confirmDelete'

test('deletions are told in the right number', () => {
  expect([0, 1, 2].map(deleteMeetingsTitle)).toEqual([
    'Delete 0 meetings?',
    'Delete 1 meeting?',
    'Delete 2 meetings?',
  ])
  expect(couldNotDeletePeopleTitle(1)).toBe('Could not delete 1 person')
  expect(deletePeopleBody(1)).toMatch(/^This deletes the person you selected, their timeline,/)
  expect(deletePeopleBody(3)).toMatch(/^This deletes the 3 people you selected, their timelines,/)
})

test('a deletion that half failed says how far it came', () => {
  expect(bulkDeleteFailureBody(0, 2, 'You are offline.')).toBe('You are offline.')
  expect(bulkDeleteFailureBody(3, 2, 'You are offline.')).toBe(
    '3 deleted, 2 not deleted. You are offline.',
  )
})
