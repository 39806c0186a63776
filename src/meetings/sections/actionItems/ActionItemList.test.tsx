import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { api as references } from '@/foundations/api/functionReferences'
import type { ActionItem, InternalRecap } from '@/foundations/api/meetingRecords'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'
import { actionMenuSnapshot } from '@/ui/stores/actionMenu'

import { ActionItemList } from './ActionItemList'

const MEETING = 'mtg_team'
const TODAY = '2026-11-20'
const CONFLICT = /^Could not save the tick: this list changed somewhere else/

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

function TeamMeeting() {
  const meeting = useOrvoRecord(
    references.recording.meetings.get,
    { meetingId: MEETING, recapShape: 'v5' },
    'Meeting',
  )
  const recap = meeting.data?.recap
  const user = { id: 'me', displayName: 'Nadia Rahman' }
  return recap ? (
    <ActionItemList meetingId={MEETING} recap={recap} user={user} people={[]} today={TODAY} />
  ) : null
}

async function openList(actionItems?: ActionItem[]) {
  const { api, convex } = sampleBackend()
  const stored = async () => {
    const { recap } = await api.getMeeting(MEETING)
    return { version: recap!.version, items: (recap!.content as InternalRecap).actionItems }
  }
  const replace = async (items: ActionItem[]) =>
    api.updateRecap(MEETING, {
      baseVersion: (await stored()).version,
      content: { kind: 'internal', actionItems: items },
    })
  if (actionItems) await replace(actionItems)
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  const open = async () => {
    const list = render(<TeamMeeting />, { wrapper })
    await pass(100)
    return list
  }
  return { api, stored, replace, open, list: await open() }
}

const task = (name: string, more: Partial<ActionItem> = {}): ActionItem => ({
  task: name,
  owner: null,
  dueDate: null,
  ...more,
})
const tick = (name: string) => fireEvent.press(screen.getByLabelText(`Mark done: ${name}`))
const order = () =>
  screen.getAllByRole('checkbox').map((box) => String(box.props.accessibilityLabel))
const doneTasks = (items: readonly ActionItem[]) =>
  items.filter(({ done }) => done).map((item) => item.task)

test('quick ticks are saved one on the other, and their rows settle a moment after the last', async () => {
  const { stored } = await openList([task('a'), task('b'), task('c'), task('d')])
  const { version } = await stored()
  expect(screen.getByText('4 open')).toBeTruthy()
  tick('a')
  tick('b')
  tick('c')
  expect(screen.getByText('Saving…')).toBeTruthy()
  await pass(1000)
  expect(await stored()).toMatchObject({ version: version + 3 })
  expect(doneTasks((await stored()).items)).toEqual(['a', 'b', 'c'])
  expect(screen.getByText('3 of 4 done')).toBeTruthy()
  expect(order()[0]).toBe('Done: a')
  await pass(300)
  expect(order()).toEqual(['Mark done: d', 'Done: a', 'Done: b', 'Done: c'])
})

test('ticks on their way survive the closing of the screen, and go on when it opens again', async () => {
  const { api, stored, open, list } = await openList([task('a'), task('b'), task('c')])
  const save = api.updateRecap
  let answer = () => {}
  jest.spyOn(api, 'updateRecap').mockImplementationOnce(async (...edit) => {
    await new Promise<void>((resolve) => (answer = resolve))
    return save(...edit)
  })
  tick('a')
  tick('b')
  list.unmount()
  await open()
  expect(screen.getByLabelText('Done: b')).toBeTruthy()
  tick('c')
  answer()
  await pass(2000)
  expect(doneTasks((await stored()).items)).toEqual(['a', 'b', 'c'])
})

test('of two equal tasks only the ticked one is done', async () => {
  const { stored } = await openList([task('Call'), task('Call', { owner: 'Hafiz' })])
  fireEvent.press(screen.getAllByLabelText('Mark done: Call')[1]!)
  await pass(2000)
  expect((await stored()).items.map(({ done }) => done)).toEqual([undefined, true])
})

test('a change elsewhere at the same moment stands, and what was built on the refused one goes', async () => {
  const { api, replace, stored, open, list } = await openList([task('a'), task('b')])
  jest.spyOn(api, 'updateRecap').mockImplementationOnce(async () => {
    await replace([task('a'), task('b', { owner: 'Mei' })])
    throw apiErrorFromProblem('version_conflict')
  })
  tick('a')
  tick('b')
  await pass(2000)
  expect(screen.getByText(CONFLICT)).toBeTruthy()
  expect(order()).toEqual(['Mark done: a', 'Mark done: b'])
  expect((await stored()).items[1]).toMatchObject({ owner: 'Mei' })
  list.unmount()
  await open()
  expect(screen.queryByText(CONFLICT)).toBeNull()
  tick('a')
  await pass(2000)
  expect(doneTasks((await stored()).items)).toEqual(['a'])
})

test('a date goes to the task it was chosen for, or to none', async () => {
  const { replace, stored } = await openList([task('a'), task('b', { dueDate: '2026-11-19' })])
  expect(screen.getByLabelText('Due Thu 19 Nov, overdue. Change the date')).toBeTruthy()
  fireEvent.press(screen.getByLabelText('Add a due date to: a'))
  fireEvent.press(screen.getByLabelText('Tomorrow, Sat 21 Nov'))
  await pass(2000)
  expect(screen.queryByText('Cancel')).toBeNull()
  expect((await stored()).items[0]).toMatchObject({ task: 'a', dueDate: '2026-11-21' })

  fireEvent.press(screen.getByLabelText('Due Sat 21 Nov, in Reminders. Change the date'))
  await act(() => replace([task('b')]))
  await pass(100)
  expect(screen.queryByText('Cancel')).toBeNull()
  expect(screen.getByText(/^That task is no longer in the list/)).toBeTruthy()
})

test('the menu of owners marks the present one, and gives the task to another', async () => {
  const { stored } = await openList([task('a', { owner: 'nadia' }), task('b', { owner: 'Hafiz' })])
  fireEvent.press(screen.getByLabelText('Owner: nadia (you). Change the owner'))
  const { actions } = actionMenuSnapshot()!
  expect(actions.map(({ label, icon }) => [label, icon])).toEqual([
    ['Nadia Rahman (you)', 'checkmark'],
    ['Hafiz', undefined],
    ['Someone else…', 'pencil'],
    ['Remove owner', undefined],
  ])
  act(() => actions[1]!.onPress())
  await pass(2000)
  expect((await stored()).items[0]).toMatchObject({ owner: 'Hafiz' })
})
