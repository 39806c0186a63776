import { fireEvent, render, screen } from '@testing-library/react-native'

import type { Fact } from '@/foundations/api/meetingRecords'

import { ReceiptPlayer } from './ReceiptPlayer'
import { ScrubBar } from './ScrubBar'
import type { OwnPlayback, Playability } from './usePlayback'

let mockPlayable: Playability
let mockPlayback: OwnPlayback | null
const mockPlay = jest.fn()
jest.mock('./playback', () => ({}))
jest.mock('./usePlayback', () => ({
  usePlayable: () => mockPlayable,
  usePlaybackOf: (owner: string) => (mockPlayback?.owner === owner ? mockPlayback : null),
  usePlayMoment: () => mockPlay,
  useStopPlaybackOnClose: () => {},
}))

const bar = () => screen.getByLabelText('Position in the recording')
const touch = (locationX: number) => ({ nativeEvent: { locationX } })

test('a drag moves the recording once, at its end', () => {
  const onSeek = jest.fn()
  render(<ScrubBar position={10} duration={60} onSeek={onSeek} />)
  fireEvent(bar(), 'layout', { nativeEvent: { layout: { width: 120 } } })
  fireEvent(bar(), 'responderGrant', touch(20))
  fireEvent(bar(), 'responderMove', touch(60))
  expect(bar().props['aria-valuenow'] ?? bar().props.accessibilityValue.now).toBe(30)
  fireEvent(bar(), 'responderTerminate')
  expect(onSeek).not.toHaveBeenCalled()
  fireEvent(bar(), 'responderGrant', touch(20))
  fireEvent(bar(), 'responderRelease', touch(500))
  expect(onSeek.mock.calls).toEqual([[60]])
})

test('screen readers step through a recording, as far as it goes', () => {
  const onSeek = jest.fn()
  const { rerender } = render(<ScrubBar position={58} duration={60} onSeek={onSeek} />)
  fireEvent(bar(), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } })
  fireEvent(bar(), 'accessibilityAction', { nativeEvent: { actionName: 'decrement' } })
  expect(onSeek.mock.calls).toEqual([[60], [53]])
  rerender(<ScrubBar position={58} duration={null} onSeek={onSeek} />)
  expect(bar().props).toMatchObject({ focusable: false })
  expect(bar().props.accessibilityActions).toBeUndefined()
})

const factAt = (startSeconds: number | null, current = true) =>
  ({ id: 'f1', receipt: { meetingId: 'm1', startSeconds, current } }) as Fact
const readyFor = (owner: string): OwnPlayback => ({
  phase: 'ready',
  meetingId: 'm1',
  owner,
  playing: true,
  buffering: false,
  position: 1,
  duration: 60,
})

test.each<[string, Fact, Playability, OwnPlayback | null, string | null]>([
  ['its moment', factAt(12), { status: 'ready' }, null, 'Play this moment'],
  ['its player', factAt(12), { status: 'ready' }, readyFor('receipt:f1'), 'Pause'],
  [
    'its moment again when the transcript plays',
    factAt(12),
    { status: 'ready' },
    readyFor('transcript:m1'),
    'Play this moment',
  ],
  [
    'that the recording is gone',
    factAt(12),
    { status: 'unavailable', reason: 'deleted' },
    null,
    'The recording is no longer kept, so this can’t be played.',
  ],
  ['nothing yet', factAt(12), { status: 'unavailable', reason: 'processing' }, null, null],
  ['nothing without a moment', factAt(null), { status: 'ready' }, null, null],
  ['nothing when it is outdated', factAt(12, false), { status: 'ready' }, null, null],
])('a fact offers %s', (_what, fact, playable, playback, shown) => {
  mockPlayable = playable
  mockPlayback = playback
  const { toJSON } = render(<ReceiptPlayer fact={fact} />)
  if (shown === null) expect(toJSON()).toBeNull()
  else expect(screen.queryByLabelText(shown) ?? screen.queryByText(shown)).toBeTruthy()
})
