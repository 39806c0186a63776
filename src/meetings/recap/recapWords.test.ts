import type { Meeting, MeetingDetail } from '@/foundations/api/meetingRecords'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { languageName } from './header/languageName'
import { meetingMetaLine } from './header/meetingMetaLine'
import { meetingPeopleChoices, withPerson } from './header/meetingPeople'
import { failureCopy, recordingLimitReached, workflowStatus } from './meetingProgress'
import { parseRecapTab, recapTabOrNull, tabAfterKey, tabForSpace, tabId } from './recapTabs'
import { intentTagTone, splitKeyPoint, waitCopy } from './recapText'
import { isStaleRefusal, regenerateErrorMessage, regenerateInput } from './rewrite/rewriteWording'

const ZONE = 'Europe/Berlin'
const NOW = '2026-03-05T12:00:00Z'
const MINUTE = 60_000
afterEach(() => jest.restoreAllMocks())

test('the keys of the tab bar lead from view to view, and the address to a tab', () => {
  expect([
    tabAfterKey('summary', 'ArrowRight'),
    tabAfterKey('transcript', 'ArrowRight'),
    tabAfterKey('followup', 'ArrowLeft'),
    tabAfterKey('transcript', 'Home'),
    tabAfterKey('summary', 'End'),
    tabAfterKey('summary', 'Enter'),
  ]).toEqual(['transcript', 'summary', 'transcript', 'summary', 'transcript', null])
  expect(tabForSpace(' ', tabId('transcript'))).toBe('transcript')
  expect(tabForSpace(' ', tabId('actions'))).toBeNull()
  expect(tabForSpace('Enter', tabId('transcript'))).toBeNull()
  expect([parseRecapTab('followup'), parseRecapTab('x'), recapTabOrNull('x')]).toEqual([
    'followup',
    'summary',
    null,
  ])
})

test.each([
  ['Budget: decided in March', 'Budget', 'decided in March'],
  [`${'x'.repeat(40)}: rest`, 'x'.repeat(40), 'rest'],
  [`${'x'.repeat(41)}: rest`, null, `${'x'.repeat(41)}: rest`],
  [': no topic', null, ': no topic'],
  ['Topic: ', null, 'Topic: '],
  ['Nothing to split at 9:30', null, 'Nothing to split at 9:30'],
])('the key point "%s" has the topic %s', (point, topic, rest) => {
  expect(splitKeyPoint(point)).toEqual({ topic, rest })
})

test('a tag of intent keeps its colour however it is written', () => {
  expect([' Ready to BUY ', 'no budget', 'curious'].map(intentTagTone)).toEqual([
    'orvo',
    'warn',
    'brand',
  ])
})

test.each([
  [1, 'about 1 minute'],
  [MINUTE + 1, 'about 2 minutes'],
  [89 * MINUTE, 'about 89 minutes'],
  [90 * MINUTE, 'about 2 hours'],
])('a wait of %d ms is worded "%s"', (waitMs, words) => {
  expect(waitCopy(waitMs)).toBe(words)
})

test('the steps of a meeting, and the failure that holds it up', () => {
  const stepsOf = (meeting: Partial<Meeting>, followup: MeetingDetail['followup'] = null) =>
    Object.values(workflowStatus({ meeting: meeting as Meeting, followup }) ?? {})
  expect(stepsOf({ status: 'ready' })).toEqual(['Ready', 'Ready', 'None'])
  expect(stepsOf({ status: 'failed', failureReason: 'recap_failed' })).toEqual([
    'Ready',
    'Failed',
    'Waiting',
  ])
  expect(stepsOf({ status: 'archived' as Meeting['status'] })).toEqual([])
  expect(failureCopy('transcription_failed').action).toBe('check')
  expect(failureCopy('something new').action).toBe('check')
})

test.each([
  ['in_person', 21_599, 21_600],
  ['in_person', 12_601, 12_600],
  ['in_person', 12_602, null],
  ['import', 21_600, null],
] as const)('a meeting from %s of %d s stopped at the limit %s', (source, seconds, limit) => {
  const detail = { meeting: { source, durationSeconds: null }, audio: null, recordings: [] }
  expect(
    recordingLimitReached({
      ...detail,
      audio: { durationSeconds: seconds, keptUntil: NOW },
    } as unknown as MeetingDetail),
  ).toBe(limit)
})

test('a time that cannot be read costs its own words only, and one line in the log', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const meeting = { source: 'web_recorder', durationSeconds: 1920, language: 'en-GB' } as const
  const line = (startedAt: string | null) => meetingMetaLine({ ...meeting, startedAt }, ZONE, NOW)
  expect(line('2026-03-05T08:05:00Z')).toBe('Call · Today, 09:05 · 32 min · English')
  expect(line('2025-02-03T10:30:00Z')).toBe('Call · 3 Feb 2025, 11:30 · 32 min · English')
  expect([line('soon'), line('soon')]).toEqual(Array(2).fill('Call · 32 min · English'))
  expect(warn).toHaveBeenCalledTimes(1)
  expect(languageName('tlh')).toBe('tlh')
})

test('people are changed inside the list as it is by then', () => {
  const [ana, ben] = ['Ana', 'Ben'].map((displayName) => ({
    id: displayName,
    displayName,
    company: null,
  }))
  const labels = (people: Parameters<typeof meetingPeopleChoices>[0]) =>
    meetingPeopleChoices(people).map(({ label }) => label)
  expect(labels([])).toEqual(['Add someone'])
  expect(labels([ana!])).toEqual(['Change to someone else', 'Add another person', 'Remove Ana'])
  expect(labels([ana!, ben!])).toEqual(['Add another person', 'Remove Ana', 'Remove Ben'])
  expect(labels(Array(10).fill(ana))).toEqual(Array(10).fill('Remove Ana'))

  expect(withPerson(['Ana', 'Ben'], 'Cem', 'Ana')).toEqual(['Cem', 'Ben'])
  expect(withPerson(['Ben'], 'Cem', 'Ana')).toEqual(['Ben', 'Cem'])
  expect(withPerson(['Ana', 'Ben'], 'Ben', 'Ana')).toEqual(['Ben'])
  expect(withPerson(['Ana'], 'Ana', null)).toBeNull()
})

test('a rewrite asks for what was typed and chosen, and its refusal passes with its wait', () => {
  expect(regenerateInput('  ')).toEqual({})
  expect(regenerateInput(' shorter ', 'english')).toEqual({
    feedback: 'shorter',
    language: 'english',
  })
  const limited = (retryAfterMs: number | null) =>
    new OrvoApiError('rate_limited', '', { problem: 'rate_limited', retryAfterMs })
  expect(regenerateErrorMessage(limited(60 * MINUTE))).toMatch(/in about 60 minutes\.$/)
  expect(regenerateErrorMessage(limited(60 * MINUTE), 30 * MINUTE)).toMatch(/about 30 minutes\.$/)
  expect(regenerateErrorMessage(limited(null))).toMatch(/Please try again later\.$/)
  expect([
    isStaleRefusal(limited(MINUTE), MINUTE),
    isStaleRefusal(limited(MINUTE), MINUTE - 1),
    isStaleRefusal(limited(null), MINUTE),
    isStaleRefusal(new OrvoApiError('network'), MINUTE),
  ]).toEqual([true, false, false, false])
})
