import type { PlaybackLink } from '@/foundations/api/meetingRecords'

/** A cached link is used only while more than this much of its life is left. */
export const LINK_MARGIN_MS = 15_000
export const LINK_LIFE_MAX_MS = 300_000

type ReadyLink = Extract<PlaybackLink, { status: 'ready' }>

export type HeldLink = {
  meetingId: string
  url: string
  /** On the steady clock and on the wall clock. */
  receivedAt: number
  receivedWall: number
  lifeMs: number
  durationSeconds: number | null
}

export type Clocks = { now: () => number; wall: () => number }

/** How long a link that came just now can be used. */
export function lifeOf({ ttlSeconds, expiresAt }: ReadyLink, wallNow: number): number {
  if (Number.isFinite(ttlSeconds) && ttlSeconds > 0) {
    return Math.min(ttlSeconds * 1000, LINK_LIFE_MAX_MS)
  }
  const left = Date.parse(expiresAt) - wallNow
  return left > 0 ? Math.min(left, LINK_LIFE_MAX_MS) : LINK_LIFE_MAX_MS
}

/** Remembers the last link, and the last one that this device could not play. */
export function createLinkMemory(clocks: Clocks) {
  let held: HeldLink | null = null
  let unplayable: HeldLink | null = null

  // People change the time of a phone, and the steady clock sleeps with it: the later one is right.
  const ageOf = ({ receivedAt, receivedWall }: HeldLink) =>
    Math.max(0, clocks.now() - receivedAt, clocks.wall() - receivedWall)
  const heldFor = (meetingId: string) => (held?.meetingId === meetingId ? held : null)

  return {
    keep(meetingId: string, link: ReadyLink): HeldLink {
      held = {
        meetingId,
        url: link.url,
        receivedAt: clocks.now(),
        receivedWall: clocks.wall(),
        lifeMs: lifeOf(link, clocks.wall()),
        durationSeconds: link.durationSeconds,
      }
      return held
    },

    freshFor(meetingId: string): HeldLink | null {
      const link = heldFor(meetingId)
      return link && link.lifeMs - ageOf(link) > LINK_MARGIN_MS ? link : null
    },

    durationFor: (meetingId: string) => heldFor(meetingId)?.durationSeconds ?? null,

    forget(): void {
      held = null
    },
    forgetFor(meetingId: string): void {
      if (heldFor(meetingId)) held = null
    },

    /** Asking again for a recording that would not play costs one of the day's plays. */
    markUnplayable(meetingId: string): void {
      unplayable = heldFor(meetingId) ?? unplayable
    },
    isUnplayable(meetingId: string): boolean {
      if (unplayable?.meetingId !== meetingId) return false
      if (ageOf(unplayable) < unplayable.lifeMs) return true
      unplayable = null
      return false
    },

    forgetAll(): void {
      held = null
      unplayable = null
    },
  }
}
