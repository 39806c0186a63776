import type { PlaybackLink } from '@/foundations/api/meetingRecords'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'

import { holdPlaybackForRecording } from '../recorder/audioSession'
import { lifeOf } from './linkMemory'
import {
  forgetPlayback,
  getPlaybackState,
  LOAD_TIMEOUT_MS,
  type PlaybackRequest,
  retryPlayback,
  seekPlayback,
  setPlaybackDepsForTests,
  startPlayback,
  stopPlayback,
  togglePlayback,
} from './playback'
import type { CreatePlayerEngine, EngineStatus } from './systemPlayerEngine'

jest.mock('expo-audio', () => ({
  AudioQuality: {},
  IOSOutputFormat: {},
  setAudioModeAsync: async () => {},
}))

/** A player that goes where it is told, when the test says so. */
function createPlayers() {
  const opened: ReturnType<typeof openOne>[] = []
  function openOne(url: string, callbacks: Parameters<CreatePlayerEngine>[1]) {
    const player = {
      url,
      position: 0,
      playing: false,
      released: false,
      arrive: () => {},
      blocked: callbacks.blocked,
      report(status: Partial<EngineStatus> = {}) {
        callbacks.status({
          loaded: true,
          playing: player.playing,
          buffering: false,
          position: player.position,
          duration: 60,
          finished: false,
          error: null,
          ...status,
        })
      },
    }
    return player
  }
  const engine: CreatePlayerEngine = (url, callbacks) => {
    const player = openOne(url, callbacks)
    opened.push(player)
    const goTo = (seconds: number) => {
      player.position = seconds
      return new Promise<void>((resolve) => (player.arrive = resolve))
    }
    return {
      startAt(seconds, play) {
        player.playing = play
        return goTo(seconds)
      },
      play: () => void (player.playing = true),
      pause: () => void (player.playing = false),
      seekTo: goTo,
      release: () => void (player.released = true),
    }
  }
  return { engine, opened, last: () => opened.at(-1)! }
}

let now = 0
let links = 0
let players: ReturnType<typeof createPlayers>
const settle = () => jest.advanceTimersByTimeAsync(0)

const link = (patch: Partial<PlaybackLink> = {}) =>
  ({
    status: 'ready',
    url: `https://audio.test/${++links}`,
    expiresAt: new Date(300_000).toISOString(),
    ttlSeconds: 300,
    contentType: 'audio/mp4',
    durationSeconds: 60,
    ...patch,
  }) as PlaybackLink

const asking = (patch: Partial<PlaybackRequest> = {}): PlaybackRequest => ({
  meetingId: 'm1',
  atSeconds: 0,
  owner: 'recording:m1',
  durationHint: null,
  fetchLink: async () => link(),
  isOffline: () => false,
  ...patch,
})

async function playing(patch: Partial<PlaybackRequest> = {}) {
  startPlayback(asking(patch))
  await settle()
  const player = players.last()
  player.report()
  player.arrive()
  await settle()
  player.report()
  return player
}

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  now = 0
  links = 0
  players = createPlayers()
  setPlaybackDepsForTests({ engine: players.engine, now: () => now, wall: () => now })
})
afterEach(() => {
  setPlaybackDepsForTests()
  jest.useRealTimers()
  jest.restoreAllMocks()
})

test('a recording loads, plays from just before the moment, pauses and goes on', async () => {
  startPlayback(asking({ atSeconds: 10 }))
  expect(getPlaybackState()).toMatchObject({ phase: 'loading', position: 7, owner: 'recording:m1' })
  await settle()
  const player = players.last()
  player.report()
  expect(getPlaybackState()).toMatchObject({ phase: 'ready', playing: true, position: 7 })

  togglePlayback()
  player.report()
  expect(getPlaybackState()).toMatchObject({ playing: false })
  togglePlayback()
  expect(player.playing).toBe(true)
  expect(links).toBe(1)
})

test.each([
  ['close to the end starts again', 59.8, 0],
  ['a little before the end goes on', 59.6, 59.6],
])('play %s', async (_name, at, from) => {
  const player = await playing()
  player.playing = false
  player.report({ position: at })
  player.position = at
  togglePlayback()
  expect(player).toMatchObject({ playing: true, position: from })
})

test('a seek stays within the recording, and old reports do not move it back', async () => {
  const player = await playing()
  seekPlayback(90)
  expect(getPlaybackState()).toMatchObject({ position: 60 })
  seekPlayback(30)
  player.report({ position: 1, buffering: true })
  now = 2500
  player.report({ position: 2, buffering: true })
  expect(getPlaybackState()).toMatchObject({ position: 30 })
  player.report({ position: 31, buffering: true })
  expect(getPlaybackState()).toMatchObject({ position: 31 })
})

test('only the latest seek ends the wait for the player', async () => {
  const player = await playing()
  seekPlayback(20)
  const firstArrives = player.arrive
  seekPlayback(40)
  firstArrives()
  await settle()
  player.report({ position: 20 })
  expect(getPlaybackState()).toMatchObject({ position: 40 })
})

test('another player of the same meeting takes the sound over without loading again', async () => {
  await playing({ owner: 'transcript:m1' })
  startPlayback(asking({ owner: 'receipt:f1', atSeconds: 33 }))
  expect(getPlaybackState()).toMatchObject({ phase: 'ready', owner: 'receipt:f1', position: 30 })
  expect(players.opened).toHaveLength(1)
  stopPlayback('transcript:m1')
  expect(getPlaybackState().phase).toBe('ready')
  stopPlayback('receipt:f1')
  expect(getPlaybackState()).toEqual({ phase: 'idle' })
  expect(players.last().released).toBe(true)
})

test('an old link is replaced, and a paused player stays paused', async () => {
  const player = await playing()
  togglePlayback()
  player.report()
  now = 285_000
  seekPlayback(20)
  await settle()
  expect(players.opened.map(({ url }) => url)).toEqual([
    'https://audio.test/1',
    'https://audio.test/2',
  ])
  expect(players.last()).toMatchObject({ position: 20, playing: false })
})

test.each<[string, Partial<PlaybackRequest>, object]>([
  ['no connection', { isOffline: () => true }, { phase: 'problem', problem: 'offline' }],
  [
    'too many plays',
    {
      fetchLink: async () => {
        throw apiErrorFromProblem('rate_limited', 'Slow down', { retryAfterMs: 60_000 })
      },
    },
    { phase: 'problem', problem: 'rate_limited', retryAfterMs: 60_000 },
  ],
  [
    'a meeting that is gone',
    {
      fetchLink: async () => {
        throw apiErrorFromProblem('not_found', 'Meeting not found')
      },
    },
    { phase: 'unavailable', reason: 'not_uploaded' },
  ],
  [
    'a recording that is gone',
    { fetchLink: async () => ({ status: 'unavailable', reason: 'deleted' }) },
    { phase: 'unavailable', reason: 'deleted' },
  ],
  [
    'a broken backend',
    { fetchLink: () => Promise.reject(new Error('?')) },
    { phase: 'problem', problem: 'failed' },
  ],
])('%s is told', async (_name, request, state) => {
  startPlayback(asking(request))
  await settle()
  expect(getPlaybackState()).toMatchObject(state)
  expect(players.opened).toHaveLength(0)
})

test('a recording that never loads can be tried again from the same place', async () => {
  startPlayback(asking({ atSeconds: 10 }))
  await settle()
  await jest.advanceTimersByTimeAsync(LOAD_TIMEOUT_MS)
  expect(getPlaybackState()).toMatchObject({ phase: 'problem', problem: 'failed', position: 7 })
  expect(players.last().released).toBe(true)
  retryPlayback()
  await settle()
  expect(players.last()).toMatchObject({ position: 7, url: 'https://audio.test/2' })
})

test('one failure while playing is got over, a second at the same place is not', async () => {
  const player = await playing()
  player.report({ position: 12 })
  player.report({ loaded: false, error: 'broken pipe' })
  await settle()
  expect(players.opened).toHaveLength(2)
  expect(players.last()).toMatchObject({ position: 12, playing: true })
  players.last().report({ loaded: false, error: 'broken pipe' })
  expect(getPlaybackState()).toMatchObject({ phase: 'problem', problem: 'failed', position: 12 })
})

test('a recording that this device cannot play is not fetched again while its link lives', async () => {
  startPlayback(asking())
  await settle()
  players.last().report({ loaded: false, error: 'no decoder' })
  expect(getPlaybackState()).toMatchObject({ phase: 'problem', problem: 'unplayable' })
  startPlayback(asking())
  await settle()
  expect(getPlaybackState()).toMatchObject({ problem: 'unplayable' })
  expect(links).toBe(1)
  now = 300_000
  startPlayback(asking())
  await settle()
  expect(links).toBe(2)
})

test('a stream that breaks off without a connection says nothing about the recording', async () => {
  let offline = false
  const request = asking({ isOffline: () => offline })
  startPlayback(request)
  await settle()
  offline = true
  players.last().report({ loaded: false, error: 'unreachable' })
  expect(getPlaybackState()).toMatchObject({ phase: 'problem', problem: 'offline' })
  offline = false
  retryPlayback()
  await settle()
  players.last().report()
  expect(getPlaybackState()).toMatchObject({ phase: 'ready' })
})

test('a recording that starts silences playback and holds it until it is over', async () => {
  const player = await playing()
  const release = holdPlaybackForRecording()
  expect(player.released).toBe(true)
  expect(getPlaybackState()).toEqual({ phase: 'idle' })
  startPlayback(asking())
  expect(getPlaybackState()).toMatchObject({ phase: 'problem', problem: 'recording' })
  release()
  retryPlayback()
  await settle()
  players.last().report()
  expect(getPlaybackState()).toMatchObject({ phase: 'ready', playing: true })
})

test('late answers of what has ended change nothing', async () => {
  let answer = (_link: PlaybackLink) => {}
  startPlayback(asking({ fetchLink: () => new Promise((resolve) => (answer = resolve)) }))
  forgetPlayback()
  answer(link())
  await settle()
  expect(getPlaybackState()).toEqual({ phase: 'idle' })
  expect(players.opened).toHaveLength(0)

  const player = await playing()
  stopPlayback()
  player.report()
  expect(getPlaybackState()).toEqual({ phase: 'idle' })
})

test('a browser that waits for a tap shows the play button', async () => {
  startPlayback(asking())
  await settle()
  players.last().blocked()
  expect(getPlaybackState()).toMatchObject({ phase: 'ready', playing: false })
  await jest.advanceTimersByTimeAsync(LOAD_TIMEOUT_MS)
  expect(getPlaybackState()).toMatchObject({ phase: 'ready' })
})

test.each([
  ['no longer than five minutes', { ttlSeconds: 600 }, 300_000],
  ['as long as it is told', { ttlSeconds: 20 }, 20_000],
  ['until its end', { ttlSeconds: NaN, expiresAt: new Date(61_000).toISOString() }, 60_000],
  ['five minutes when its end has passed', { ttlSeconds: 0, expiresAt: '1970-01-01' }, 300_000],
])('a link lives %s', (_name, patch, lifeMs) => {
  expect(lifeOf(link(patch) as Extract<PlaybackLink, { status: 'ready' }>, 1000)).toBe(lifeMs)
})
