import {
  elapsedOfTotal,
  keptRecordingLine,
  problemLine,
  spokenLineIndex,
  spokenPosition,
} from './playbackWording'

test.each([
  [null, 'later'],
  [30_000, 'in about 1 minute'],
  [1_500_000, 'in about 25 minutes'],
  [3_600_000, 'in about 1 hour'],
  [5_400_000, 'in about 2 hours'],
  [43_200_000, 'tomorrow'],
])('after too many plays and a wait of %s ms, try again %s', (waitMs, when) => {
  expect(problemLine('rate_limited', waitMs)).toBe(
    `You have played a lot of recordings today. Try again ${when}.`,
  )
})

test.each([
  [75, null, '1:15', '1 minute 15 seconds'],
  [75.4, 200, '1:15 / 3:20', '1 minute 15 seconds of 3 minutes 20 seconds'],
  [300, 60, '1:00 / 1:00', '5 minutes of 1 minute'],
  [0, 0, '0:00', '0 seconds'],
])('%s of %s seconds reads "%s"', (position, duration, shown, spoken) => {
  expect(elapsedOfTotal(position, duration)).toBe(shown)
  expect(spokenPosition(position, duration)).toBe(spoken)
})

test.each([
  [11.96, 2],
  [11.9, 0],
  [-1, null],
  [99, 3],
])('at %s seconds line %s is heard', (position, line) => {
  expect(spokenLineIndex([0, null, 12, 30], position)).toBe(line)
})

test('a kept recording tells what is known of it', () => {
  const warned = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const line = (durationSeconds: number | null, keptUntil: string) =>
    keptRecordingLine({ durationSeconds, keptUntil }, 'Europe/Berlin', '2026-03-01')
  expect(line(1500, '2026-03-04T23:30:00Z')).toBe('25 min. Orvo keeps it until Thu 5 Mar.')
  expect(line(0, '2026-03-04T12:00:00Z')).toBe('Orvo keeps it until Wed 4 Mar.')
  expect(line(null, 'soon')).toBeNull()
  expect(warned).toHaveBeenCalledTimes(1)
  warned.mockRestore()
})
