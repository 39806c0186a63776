import { dismissModal } from './dismissModal'
import { openRecorder, type EventToRecord, type RecorderStart } from './openRecorder'
import { pageBefore } from './panes/paneBackLinks'

type Opening = [string?, EventToRecord?, RecorderStart?]

const event = (online: boolean) => ({ calendarEventId: 'e1', online })

test.each([
  ['the button', [], '/record'],
  ['an empty person', [''], '/record'],
  ['a person', ['p1'], { personId: 'p1' }],
  ['an event in a room', [undefined, event(false)], { calendarEventId: 'e1' }],
  ['a call', [undefined, event(true)], { calendarEventId: 'e1', capture: 'online' }],
  ['a widget', [undefined, undefined, 'now'], { start: 'now' }],
] as const)('%s opens the recorder with just what it knows', (_who, given, opened) => {
  const push = jest.fn()
  const [personId, calendarEvent, start] = given as readonly unknown[] as Opening
  openRecorder({ push }, personId, calendarEvent, start)
  expect(push).toHaveBeenCalledWith(
    typeof opened === 'string' ? opened : { pathname: '/record', params: opened },
  )
})

test('a modal without a page beneath it closes to the start', () => {
  const router = { back: jest.fn(), replace: jest.fn(), canGoBack: () => false }
  dismissModal(router)
  expect(router.replace).toHaveBeenCalledWith('/')
  expect(router.back).not.toHaveBeenCalled()
  dismissModal({ ...router, canGoBack: () => true })
  expect(router.back).toHaveBeenCalled()
})

test('the page underneath is named only when it is a record', () => {
  const routes = [
    { name: 'meetings', key: 'list' },
    { name: 'person/[personId]', key: 'p', params: { personId: 'P' } },
    { name: 'recap/[meetingId]', key: 'r', params: { meetingId: 'A' } },
  ]
  expect(pageBefore({ routes }, 'r')).toEqual({ kind: 'person', id: 'P' })
  expect(pageBefore({ routes }, 'p')).toBeNull()
  expect(pageBefore({ routes }, 'list')).toBeNull()
})
