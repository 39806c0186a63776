import type { PlaybackLink } from '@/foundations/api/meetingRecords'
import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'

import {
  preparePlaybackSession,
  recordingHoldsPlayback,
  setRecordingHoldListener,
} from '../recorder/audioSession'
import { createLinkMemory, type HeldLink } from './linkMemory'
import {
  createSystemPlayerEngine,
  type CreatePlayerEngine,
  type EngineStatus,
  type PlayerEngine,
  withoutLinks,
} from './systemPlayerEngine'

export { LINK_LIFE_MAX_MS, LINK_MARGIN_MS } from './linkMemory'

/** People ask for a moment and want to hear what led to it. */
export const LEAD_IN_SECONDS = 3
export const LOAD_TIMEOUT_MS = 20_000
/** Players go on reporting the old place for a while after a seek. */
export const SEEK_SETTLE_MS = 2000
export const SEEK_NEAR_SECONDS = 3
const END_SLACK_SECONDS = 0.3

export type PlaybackProblem = 'offline' | 'rate_limited' | 'failed' | 'unplayable' | 'recording'

type Owned = { meetingId: string; owner: string }
type Placed = Owned & { position: number; duration: number | null }
export type PlaybackState =
  | { phase: 'idle' }
  | ({ phase: 'loading' } & Placed)
  | ({ phase: 'ready'; playing: boolean; buffering: boolean } & Placed)
  | ({ phase: 'problem'; problem: PlaybackProblem; retryAfterMs: number | null } & Placed)
  | ({ phase: 'unavailable'; reason: string } & Owned)

export type PlaybackRequest = {
  meetingId: string
  atSeconds: number
  /** Names the player on screen that asked. */
  owner: string
  durationHint: number | null
  fetchLink: () => Promise<PlaybackLink>
  isOffline: () => boolean
}

type Session = {
  request: PlaybackRequest
  engine: PlayerEngine | null
  everLoaded: boolean
  position: number
  wantPlaying: boolean
  /** The one reload after a failure is spent, since this position. */
  recoveredAt: number | null
  linkReused: boolean
  finished: boolean
  seeking: { id: number; target: number; deadline: number | null } | null
  loadTimer: ReturnType<typeof setTimeout> | undefined
}

const IDLE: PlaybackState = { phase: 'idle' }
const SYSTEM = {
  engine: createSystemPlayerEngine as CreatePlayerEngine,
  now: () => globalThis.performance?.now() ?? Date.now(),
  wall: () => Date.now(),
}
let deps = SYSTEM

const store = createStore<PlaybackState>(IDLE)
const links = createLinkMemory({ now: () => deps.now(), wall: () => deps.wall() })
let session: Session | null = null
/** Moves on whenever a session begins or ends, so that late answers can tell. */
let generation = 0
let lastSeekId = 0

export const getPlaybackState = store.get
export const subscribePlayback = store.subscribe

/** Plays a meeting's recording from just before the moment asked for. */
export function startPlayback(request: PlaybackRequest): void {
  const position = Math.max(0, request.atSeconds - LEAD_IN_SECONDS)
  const state = store.get()
  const { meetingId, owner } = request
  if (
    session?.engine &&
    session.everLoaded &&
    session.request.meetingId === meetingId &&
    state.phase === 'ready' &&
    links.freshFor(meetingId)
  ) {
    Object.assign(session, { request, position, wantPlaying: true, finished: false })
    store.set({ ...state, meetingId, owner, position })
    seekTo(session, session.engine)
    session.engine.play()
    return
  }
  begin(request, position)
}

export function togglePlayback(): void {
  const state = store.get()
  if (!session?.engine || state.phase !== 'ready') return
  if (state.playing) {
    session.wantPlaying = false
    session.engine.pause()
    return
  }
  session.wantPlaying = true
  const atEnd =
    state.duration !== null &&
    state.duration > 0 &&
    session.position >= state.duration - END_SLACK_SECONDS
  if (session.finished || atEnd) session.position = 0
  session.finished = false
  if (!links.freshFor(state.meetingId)) return reload(session, state.duration)
  if (state.position !== session.position) {
    store.set({ ...state, position: session.position })
    seekTo(session, session.engine)
  }
  session.engine.play()
}

export function seekPlayback(seconds: number): void {
  const state = store.get()
  if (!session?.engine || state.phase !== 'ready') return
  const end = state.duration === null ? Infinity : Math.max(0, state.duration)
  session.position = Math.min(Math.max(0, seconds), end)
  session.finished = false
  if (!links.freshFor(state.meetingId)) return reload(session, state.duration)
  store.set({ ...state, position: session.position })
  seekTo(session, session.engine)
}

export function retryPlayback(): void {
  if (session && store.get().phase === 'problem') begin(session.request, session.position)
}

/** Falls silent; with an owner given, only when the sound is that owner's. */
export function stopPlayback(owner?: string): void {
  if (!session || (owner !== undefined && owner !== session.request.owner)) return
  generation++
  dropPlayer(session)
  session = null
  store.set(IDLE)
}

/** Nothing that one account has played may reach the next. */
export function forgetPlayback(): void {
  stopPlayback()
  links.forgetAll()
}

export function setPlaybackDepsForTests(replacements: Partial<typeof SYSTEM> = {}): void {
  forgetPlayback()
  deps = { ...SYSTEM, ...replacements }
}

setRecordingHoldListener(() => stopPlayback())

const knownDuration = ({ request }: Session) =>
  links.durationFor(request.meetingId) ?? request.durationHint

const placeOf = (current: Session, duration: number | null = knownDuration(current)): Placed => ({
  meetingId: current.request.meetingId,
  owner: current.request.owner,
  position: current.position,
  duration,
})

function begin(request: PlaybackRequest, position: number): void {
  generation++
  if (session) dropPlayer(session)
  const next: Session = {
    request,
    engine: null,
    everLoaded: false,
    position: Math.max(0, position),
    wantPlaying: true,
    recoveredAt: null,
    linkReused: false,
    finished: false,
    seeking: null,
    loadTimer: undefined,
  }
  session = next
  if (recordingHoldsPlayback()) return fail(next, 'recording')
  if (links.isUnplayable(request.meetingId)) return fail(next, 'unplayable')
  store.set({ phase: 'loading', ...placeOf(next) })
  void load(next, true)
}

/** Goes on from the session's position with a new player, and a new link where the old one is used up. */
function reload(current: Session, duration: number | null): void {
  dropPlayer(current)
  store.set({ phase: 'loading', ...placeOf(current, duration) })
  void load(current, current.wantPlaying)
}

function whileCurrent(current: Session): () => boolean {
  const begun = generation
  return () => session === current && generation === begun
}

async function load(current: Session, play: boolean): Promise<void> {
  const isCurrent = whileCurrent(current)
  const cached = links.freshFor(current.request.meetingId)
  current.linkReused = cached !== null
  const link = cached ?? (await fetchLink(current, isCurrent))
  if (!link) return
  await preparePlaybackSession()
  if (!isCurrent()) return
  if (recordingHoldsPlayback()) return fail(current, 'recording')
  try {
    mountEngine(current, link, play)
  } catch (error) {
    console.warn(`[playback] could not open a player: ${withoutLinks(describeError(error))}`)
    fail(current, 'failed')
  }
}

/** null when there is none, which the state then tells, or when nobody waits for it any more. */
async function fetchLink(current: Session, isCurrent: () => boolean): Promise<HeldLink | null> {
  const { meetingId, isOffline, fetchLink: ask } = current.request
  if (isOffline()) {
    fail(current, 'offline')
    return null
  }
  let reply: PlaybackLink
  try {
    reply = await ask()
  } catch (error) {
    if (isCurrent()) linkFailed(current, error)
    return null
  }
  if (!isCurrent()) return null
  if (reply.status === 'unavailable') {
    links.forgetFor(meetingId)
    unavailable(current, reply.reason)
    return null
  }
  return links.keep(meetingId, reply)
}

function linkFailed(current: Session, error: unknown): void {
  console.warn(`[playback] could not get a link to the recording: ${describeError(error)}`)
  const code = isOrvoApiError(error) ? error.code : null
  if (code === 'not_found') return unavailable(current, 'not_uploaded')
  if (code === 'network') return fail(current, 'offline')
  if (isOrvoApiError(error) && code === 'rate_limited') {
    return fail(current, 'rate_limited', error.retryAfterMs)
  }
  fail(current, 'failed')
}

function mountEngine(current: Session, link: HeldLink, play: boolean): void {
  dropPlayer(current)
  const isCurrent = whileCurrent(current)
  const engine = deps.engine(link.url, {
    status: (status) => {
      if (isCurrent()) heard(current, status)
    },
    blocked: () => {
      if (!isCurrent()) return
      clearTimeout(current.loadTimer)
      current.wantPlaying = false
      store.set({ phase: 'ready', playing: false, buffering: false, ...placeOf(current) })
    },
  })
  current.engine = engine
  current.loadTimer = setTimeout(() => {
    if (!isCurrent()) return
    console.warn('[playback] the recording did not load in time')
    links.forgetFor(link.meetingId)
    fail(current, current.request.isOffline() ? 'offline' : 'failed')
  }, LOAD_TIMEOUT_MS)
  settle(current, engine.startAt(current.position, play), null)
}

function seekTo(current: Session, engine: PlayerEngine): void {
  settle(current, engine.seekTo(current.position), deps.now() + SEEK_SETTLE_MS)
}

/** Until the player is there, its reports of where it is are not believed. */
function settle(current: Session, arrival: Promise<void>, deadline: number | null): void {
  const id = ++lastSeekId
  current.seeking = { id, target: current.position, deadline }
  void arrival.then(() => {
    if (current.seeking?.id === id) current.seeking = null
  })
}

function heard(current: Session, status: EngineStatus): void {
  if (status.error) {
    console.warn(`[playback] the player reported: ${withoutLinks(status.error)}`)
    return recover(current)
  }
  if (!status.loaded) return
  clearTimeout(current.loadTimer)
  current.everLoaded = true
  if (status.finished) current.finished = true
  else if (status.playing) current.finished = false

  watchSeek(current, status)
  if (!current.seeking) current.position = status.position
  const { recoveredAt, position } = current
  if (recoveredAt !== null && status.playing && position > recoveredAt + 1) {
    current.recoveredAt = null
  }
  store.set({
    phase: 'ready',
    playing: status.playing && !status.finished,
    buffering: status.buffering,
    ...placeOf(current, status.duration > 0 ? status.duration : undefined),
  })
}

function watchSeek(current: Session, { position, buffering }: EngineStatus): void {
  const { seeking } = current
  if (!seeking) return
  if (seeking.deadline === null) {
    seeking.deadline = deps.now() + SEEK_SETTLE_MS
    return
  }
  const isNear = Math.abs(position - seeking.target) <= SEEK_NEAR_SECONDS
  if (deps.now() >= seeking.deadline && (isNear || !buffering)) current.seeking = null
}

/** A link can run out while it plays, so one failure is worth a second try from the same place. */
function recover(current: Session): void {
  const { meetingId, isOffline } = current.request
  const isStale = current.linkReused || !links.freshFor(meetingId)
  if (current.recoveredAt === null && (isStale || current.everLoaded)) {
    if (isStale) links.forget()
    current.recoveredAt = current.position
    return reload(current, knownDuration(current))
  }
  // Without a connection nothing is said about the recording itself.
  const offline = isOffline()
  if (!current.everLoaded && !offline) links.markUnplayable(meetingId)
  links.forget()
  fail(current, offline ? 'offline' : current.everLoaded ? 'failed' : 'unplayable')
}

function dropPlayer(current: Session): void {
  clearTimeout(current.loadTimer)
  current.engine?.release()
  current.engine = null
}

function fail(
  current: Session,
  problem: PlaybackProblem,
  retryAfterMs: number | null = null,
): void {
  dropPlayer(current)
  current.wantPlaying = false
  store.set({ phase: 'problem', problem, retryAfterMs, ...placeOf(current) })
}

function unavailable(current: Session, reason: string): void {
  dropPlayer(current)
  const { meetingId, owner } = current.request
  store.set({ phase: 'unavailable', meetingId, owner, reason })
}
