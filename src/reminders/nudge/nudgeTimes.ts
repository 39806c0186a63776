export const DEFAULT_NUDGE_TIME = '18:30'

/** Every half hour from 07:00 to 22:00. */
export const NUDGE_TIMES: readonly string[] = Array.from({ length: 31 }, (_, index) => {
  const minutes = 7 * 60 + 30 * index
  const hour = String(Math.floor(minutes / 60)).padStart(2, '0')
  return `${hour}:${minutes % 60 === 0 ? '00' : '30'}`
})

const TIME_SHAPE = /^([01]\d|2[0-3]):([0-5]\d)$/

export const isNudgeTime = (value: unknown): value is string =>
  typeof value === 'string' && TIME_SHAPE.test(value)

/** "6:30 pm"; what is no time stays as it is. */
export function nudgeTimeLabel(time: string): string {
  const parts = TIME_SHAPE.exec(time)
  if (!parts) return time
  const hour = Number(parts[1])
  return `${hour % 12 || 12}:${parts[2]} ${hour < 12 ? 'am' : 'pm'}`
}

/** The offered time before (-1) or after (1) this one, also for a time between two; null at the ends. */
export function stepNudgeTime(time: string, step: -1 | 1): string | null {
  // Written as they are, times sort as they follow in the day.
  const next =
    step === 1
      ? NUDGE_TIMES.find((offered) => offered > time)
      : NUDGE_TIMES.findLast((offered) => offered < time)
  return next ?? null
}
