import { act, renderHook } from '@testing-library/react-native'

import type { Transcript, TranscriptSegment } from '@/foundations/api/meetingRecords'

import {
  cutSample,
  shownRows,
  speakerRows,
  talkTimeLabel,
  wordCount,
} from './speakers/speakerRules'
import {
  splitAroundQuote,
  transcriptText,
  transcriptTurns,
  turnIndexOfSegment,
  untimedParagraphs,
} from './transcriptModel'
import { useListOpen } from './useListOpen'
import { useQuotedTurn } from './useQuotedTurn'

const says = (
  speaker: string,
  text: string,
  startSeconds: number | null = null,
  endSeconds = startSeconds === null ? null : startSeconds + 5,
): TranscriptSegment => ({ speaker, text, startSeconds, endSeconds })

const transcript = (given: Partial<Transcript>): Transcript => ({
  id: 'trn',
  language: null,
  createdAt: '',
  speakers: {},
  segments: [],
  ...given,
})

const TALK = [says('A', '', 0), says('A', 'Hello.', 5), says('B', 'Hi.', 10), says('A', 'So.', 15)]

test('consecutive lines of one voice are one turn', () => {
  expect(transcriptTurns(TALK)).toEqual([
    { speaker: 'A', text: 'Hello.', startSeconds: 0, endSeconds: 10 },
    TALK[2],
    TALK[3],
  ])
  expect([0, 1, 2, 3, 4, -1, 1.5].map((index) => turnIndexOfSegment(TALK, index))).toEqual([
    0,
    0,
    1,
    2,
    null,
    null,
    null,
  ])
})

test('a copy calls a voice "You" only when that is known', () => {
  const talk = transcript({ segments: TALK, speakers: { B: { kind: 'user' } } })
  expect(transcriptText(talk, 'import')).toBe('A: Hello.\nSpeaker 2: Hi.\nA: So.')
  expect(transcriptText({ ...talk, speakerAttribution: 'mic' }, 'import')).toContain('You: Hi.')
  expect(transcriptText(talk, 'debrief')).toContain('You: Hi.')
})

test('a transcript without timings is read by its paragraphs and copied as it is', () => {
  const long = transcript({ text: ' One.\r\n\n Two. ' })
  expect(untimedParagraphs(long)).toEqual(['One.', 'Two.'])
  expect(transcriptText(long, 'import')).toBe(' One.\r\n\n Two. ')
  expect(untimedParagraphs(transcript({ text: '\n \n' }))).toBeNull()
})

test.each([
  ['Call me (soon), please.', ' ME (SOON) ', ['Call ', 'me (soon)', ', please.']],
  ['İİİ in Istanbul', 'istanbul', ['İİİ in ', 'Istanbul', '']],
  ['Call me.', '  ', undefined],
  ['Call me.', 'later', undefined],
])('in "%s" the quote "%s" stands out', (text, quote, parts) => {
  const split = splitAroundQuote(text, quote)
  expect(split ? [split.before, split.match, split.after] : undefined).toEqual(parts)
})

test.each([
  ['well 你好', 2],
  ['你好你好你', 3],
  ['- … !', 0],
  ['Привет, как дела?', 3],
])('"%s" counts %i words', (text, count) => {
  expect(wordCount(text)).toBe(count)
})

test('a sample ends at a word, never inside a character', () => {
  expect(cutSample('one  two')).toBe('one two')
  expect(cutSample('seven words, and more', 14)).toBe('seven words…')
  expect(cutSample('a bcdefghijklmnop', 10)).toBe('a bcdefghi…')
  expect(cutSample('abcd😀efgh', 5)).toBe('abcd…')
})

test.each([
  [0, null],
  [0.4, '1 sec'],
  [59.6, '1 min'],
  [3599, '1 h'],
  [5400, '1 h 30 min'],
])('%f seconds of talk read as %s', (seconds, label) => {
  expect(talkTimeLabel(seconds)).toBe(label)
})

test('of many voices those are shown that spoke most, in the order they began', () => {
  const long = 'one two three four five six seven eight'
  const segments = [
    ...['A', 'B', 'C', 'D', 'E', 'F'].map((voice, index) => says(voice, 'Yes.', index * 10)),
    says('G', long, 60, 90),
    says('B', long, 90),
  ]
  const { rows, assumedSpeaker } = speakerRows(
    transcript({ segments, speakers: { C: { kind: 'user' } } }),
  )
  expect(assumedSpeaker).toBe('C')
  expect(rows[1]).toMatchObject({ sample: long, sampleStartSeconds: 90, talkSeconds: 10, words: 9 })
  const names = (expanded: boolean) => shownRows(rows, expanded).map(({ speaker }) => speaker)
  expect(names(false).join('')).toBe('ABCDEG')
  expect(names(true)).toHaveLength(7)
})

test('the finished recap opens the lines, unless the reader has closed them', () => {
  const { result, rerender } = renderHook(
    ({ finished, nonce }: { finished: boolean; nonce: number | null }) =>
      useListOpen(finished, nonce),
    { initialProps: { finished: false, nonce: null as number | null } },
  )
  const isOpen = (finished: boolean, nonce: number | null) => {
    rerender({ finished, nonce })
    return result.current.open
  }
  expect(result.current.open).toBe(false)
  expect(isOpen(true, null)).toBe(true)
  expect(isOpen(false, null)).toBe(true)
  rerender({ finished: false, nonce: null })
  act(() => result.current.toggle())
  expect(isOpen(true, null)).toBe(false)
  expect(isOpen(true, 1)).toBe(true)
})

test('each request for a line brings it into sight once, when its section is in view', () => {
  const scrollToTurn = jest.fn((_turn: number, whenMeasured: () => void) => whenMeasured())
  const at = (nonce: number, active = true) => ({
    segments: TALK,
    focus: { segmentIndex: 2, quote: null, nonce },
    open: true,
    active,
    scrollToTurn,
  })
  const { rerender, result } = renderHook(useQuotedTurn, { initialProps: at(0, false) })
  expect(scrollToTurn).not.toHaveBeenCalled()
  rerender(at(0))
  result.current.bringIntoSight()
  expect(scrollToTurn).toHaveBeenCalledTimes(1)
  rerender(at(1))
  expect(scrollToTurn).toHaveBeenCalledTimes(2)
  expect(scrollToTurn).toHaveBeenLastCalledWith(1, expect.any(Function))
})
