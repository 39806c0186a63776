import type {
  ConversationRecap,
  InternalRecap,
  PromiseRecord,
  RecapContent,
} from '@/foundations/api/meetingRecords'
import { describeDueDate, describeNextStep } from '@/foundations/words/nextStepWords'
import { normalForm } from '@/foundations/words/normalForm'
import { owesYouLabel, promiseOwnerName, YOU_OWE } from '@/foundations/words/promiseWords'
import { orderedItems } from '@/meetings/sections/actionItems/actionItems'

/** The heading of promises that stand under their speakers. */
export const PROMISES_BY_SPEAKER = 'Who promised what'

/** One promise as the recap shows it. */
export type ShownPromise = {
  text: string
  owner: string | null
  dueDate: string | null
  /** What can be ticked; null for a promise that only stands in the recap. */
  record: PromiseRecord | null
}

export type ShownPromises = { mine: ShownPromise[]; theirs: ShownPromise[] }

/** The promises in the recap's order. Each side shows its records as soon as it has any. */
export function shownPromises(
  recap: ConversationRecap,
  records: readonly PromiseRecord[] | null = null,
): ShownPromises {
  const mine = recap.myPromises.map((promise) => ({ ...promise, owner: null }))
  return {
    mine: oneSide(mine, records, 'mine'),
    theirs: oneSide(recap.theirPromises ?? [], records, 'theirs'),
  }
}

type ListedPromise = { text: string; owner?: string | null; dueDate?: string | null }

function oneSide(
  listed: readonly ListedPromise[],
  records: readonly PromiseRecord[] | null,
  side: PromiseRecord['direction'],
): ShownPromise[] {
  const own = (records ?? []).filter(({ direction }) => direction === side)
  if (own.length === 0) {
    return listed.map(({ text, owner = null, dueDate = null }) => ({
      text,
      owner,
      dueDate,
      record: null,
    }))
  }
  const places = new Map(listed.map(({ text }, index) => [normalForm(text), index]))
  const placeOf = ({ text }: PromiseRecord) => places.get(normalForm(text)) ?? listed.length
  return own
    .sort((a, b) => placeOf(a) - placeOf(b) || Date.parse(a.createdAt) - Date.parse(b.createdAt))
    .map((record) => ({
      text: record.text,
      owner: side === 'mine' ? null : record.ownerName,
      dueDate: record.dueDate,
      record,
    }))
}

export type CopyAllInput = {
  title: string
  /** The meeting's one line of when and how long. */
  meta: string
  content: RecapContent
  today: string
  promises?: ShownPromises
  /** The other side, when that is one person. */
  theirName?: string | null
  bySpeaker?: boolean
}

/** The whole recap as plain text. */
export function copyAllText(input: CopyAllInput): string {
  const { title, meta, content, today, theirName = null, bySpeaker = false } = input
  const head = [...[title.trim(), meta.trim()].filter(Boolean), '']
  const blocks =
    content.kind === 'internal'
      ? teamBlocks(content, today)
      : [
          ...conversationBlocks(content),
          ...promiseBlocks(
            content,
            input.promises ?? shownPromises(content),
            today,
            theirName,
            bySpeaker,
          ),
        ]
  return asText(blocks, head)
}

/** The next step and the promises as plain text. */
export const copyPromisesText = (
  recap: ConversationRecap,
  promises: ShownPromises,
  today: string,
  theirName: string | null,
  bySpeaker = false,
): string => asText(promiseBlocks(recap, promises, today, theirName, bySpeaker))

export function intentText({ theirIntent }: ConversationRecap): string {
  const tags = trimmed(theirIntent.tags).join(', ')
  return trimmed([tags, theirIntent.text]).join('\n') || 'Not clear from the conversation.'
}

export const bulletText = (points: readonly string[] | undefined): string =>
  trimmed(points)
    .map((point) => `- ${point}`)
    .join('\n')

export const trimmed = (texts: readonly string[] | undefined): string[] =>
  (texts ?? []).map((text) => text.trim()).filter(Boolean)

type Block = [heading: string, body: string]

const asText = (blocks: readonly Block[], head: readonly string[] = []): string =>
  [...head, ...blocks.flatMap(([heading, body]) => (body.trim() ? [heading, body.trim(), ''] : []))]
    .join('\n')
    .trimEnd()

const conversationBlocks = (recap: ConversationRecap): Block[] => [
  ['Summary', recap.tldr],
  ['Their intent', intentText(recap)],
  ['Agreed', bulletText(recap.decisions)],
  ['To confirm', bulletText(recap.openQuestions)],
  ['Key points', bulletText(recap.keyPoints)],
]

const teamBlocks = (recap: InternalRecap, today: string): Block[] => [
  ['Summary', recap.summary],
  ['Decisions', bulletText(recap.decisions)],
  ['Blockers', bulletText(recap.blockers)],
  ['Open questions', bulletText(recap.openQuestions)],
  [
    'Actions',
    orderedItems(recap.actionItems)
      .map(({ item: { owner, task, dueDate, done = false } }) =>
        checkLine(done, owner, task, done ? null : dueDate, today),
      )
      .join('\n'),
  ],
]

function promiseBlocks(
  recap: ConversationRecap,
  { mine, theirs }: ShownPromises,
  today: string,
  theirName: string | null,
  bySpeaker: boolean,
): Block[] {
  const nothing = 'Nothing promised.'
  // Speaker labels only help where every promise has one.
  const speaker = ({ owner }: ShownPromise) => owner
  const person = ({ owner }: ShownPromise) => promiseOwnerName(owner)
  const nextStep = describeNextStep(recap.nextStep, today) ?? 'No next step set.'
  return [
    ['Next step', nextStep],
    ...(bySpeaker
      ? [
          [
            PROMISES_BY_SPEAKER,
            promiseLines([...mine, ...theirs], speaker, today) || nothing,
          ] as Block,
        ]
      : [
          [YOU_OWE, promiseLines(mine, person, today) || nothing] as Block,
          [owesYouLabel(theirName), promiseLines(theirs, person, today)] as Block,
        ]),
  ]
}

function promiseLines(
  promises: readonly ShownPromise[],
  ownerOf: (promise: ShownPromise) => string | null,
  today: string,
): string {
  const isDone = ({ record }: ShownPromise) => record?.status === 'done'
  const listed = promises.filter(({ text }) => text.trim())
  return [...listed.filter((promise) => !isDone(promise)), ...listed.filter(isDone)]
    .map((promise) => {
      const { text, dueDate, record } = promise
      const line = checkLine(isDone(promise), ownerOf(promise), text, dueDate, today)
      return record?.status === 'dropped' ? `${line} · Dropped` : line
    })
    .join('\n')
}

function checkLine(
  done: boolean,
  owner: string | null,
  text: string,
  dueDate: string | null,
  today: string,
): string {
  const who = owner?.trim() ? `${owner.trim()}: ` : ''
  const due = dueDate ? ` · ${describeDueDate(dueDate, today)}` : ''
  return `- [${done ? 'x' : ' '}] ${who}${text.trim()}${due}`
}
