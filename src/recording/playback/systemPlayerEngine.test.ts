import type { PlayerStatus } from '@/platform/sound/player.types'

import { createSystemPlayerEngine, type EngineStatus, withoutLinks } from './systemPlayerEngine'

const mockPlayer = {
  report: (_status: PlayerStatus) => {},
  calls: [] as string[],
  refusal: null as Error | null,
}
jest.mock('@/platform/sound/player', () => ({
  openPlayer: (_address: string, _interval: number, onStatus: (status: PlayerStatus) => void) => {
    mockPlayer.report = onStatus
    return {
      play: async () => {
        if (mockPlayer.refusal) throw mockPlayer.refusal
        mockPlayer.calls.push('play')
      },
      pause: () => mockPlayer.calls.push('pause'),
      seekTo: async (seconds: number) => void mockPlayer.calls.push(`seek ${seconds}`),
      release: () => mockPlayer.calls.push('release'),
    }
  },
}))

const LOADED: PlayerStatus = {
  loaded: true,
  playing: false,
  buffering: false,
  finished: false,
  position: NaN,
  duration: Infinity,
  error: null,
}

function open() {
  const heard: EngineStatus[] = []
  const blocked = jest.fn()
  const engine = createSystemPlayerEngine('https://audio.test/1', {
    status: (status) => heard.push(status),
    blocked,
  })
  return { engine, heard, blocked }
}

let warned: jest.SpyInstance
beforeEach(() => {
  mockPlayer.calls = []
  mockPlayer.refusal = null
  warned = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => warned.mockRestore())

test('a start waits for the player to load, and a seek meanwhile moves it', async () => {
  const { engine, heard } = open()
  const started = engine.startAt(5, true)
  const moved = engine.seekTo(20)
  expect(mockPlayer.calls).toEqual([])
  mockPlayer.report(LOADED)
  await Promise.all([started, moved])
  expect(mockPlayer.calls).toEqual(['seek 20', 'play'])
  expect(heard[0]).toMatchObject({ loaded: true, position: 0, duration: 0 })
})

test('a released player settles its start, falls silent and is released once', async () => {
  const { engine, heard } = open()
  const started = engine.startAt(5, true)
  engine.release()
  engine.release()
  await started
  mockPlayer.report(LOADED)
  engine.play()
  expect(mockPlayer.calls).toEqual(['release'])
  expect(heard).toEqual([])
})

test('a browser that wants a tap is told apart from other refusals', async () => {
  const { engine, blocked } = open()
  mockPlayer.refusal = Object.assign(new Error('no tap'), { name: 'NotAllowedError' })
  engine.play()
  await Promise.resolve()
  expect(blocked).toHaveBeenCalledTimes(1)
  mockPlayer.refusal = new Error('cannot open https://audio.test/1?signature=secret')
  engine.play()
  await Promise.resolve()
  expect(blocked).toHaveBeenCalledTimes(1)
  expect(warned).toHaveBeenLastCalledWith(
    '[playback] play did not start: Error: cannot open [link]',
  )
})

test.each([
  ['Cannot open "https://a.test/x?sig=1" (404)', 'Cannot open "[link]" (404)'],
  ['BLOB:https://a.test/1 and file:///var/a.m4a', '[link] and [link]'],
  ['a profile: none', 'a profile: none'],
])('no address of a recording is logged: %s', (text, logged) => {
  expect(withoutLinks(text)).toBe(logged)
})
