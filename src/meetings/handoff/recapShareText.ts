import type {
  ConversationRecap,
  InternalRecap,
  Meeting,
  PersonSummary,
  RecapContent,
} from '@/foundations/api/meetingRecords'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { describeDueDate, describeNextStep } from '@/foundations/words/nextStepWords'
import { firstName } from '@/foundations/words/peopleWords'
import { promiseOwnerName } from '@/foundations/words/promiseWords'
import { orderedItems } from '@/meetings/sections/actionItems/actionItems'

import { PROMISES_BY_SPEAKER, trimmed } from './recapCopies'

/** Who a shared recap is for. What they wanted and what is unclear stays within one's own team. */
export type ShareAudience = 'them' | 'team'

export type SharedRecap = {
  content: RecapContent
  meeting: Pick<Meeting, 'title' | 'context'>
  people: readonly PersonSummary[]
  /** The meeting's day in the user's zone, if it is known. */
  on: string | null
  today: string
  /** All promises stand in `theirPromises`, each under its speaker. */
  bySpeaker?: boolean
}

/** The recap as a message to send. Its first line is its heading. */
export function recapShareText(recap: SharedRecap & { audience: ShareAudience }): string {
  const { content } = recap
  return content.kind === 'internal'
    ? teamText(content, recap.today)
    : conversationText(content, recap)
}

/** How the other side is called where one chooses whom to send to. */
export const audienceName = (people: readonly Pick<PersonSummary, 'displayName'>[]): string =>
  (people.length === 1 && firstName(people[0]!.displayName)) || 'Them'

type Block = [heading: string, lines: readonly string[]]

function conversationText(
  recap: ConversationRecap,
  options: SharedRecap & { audience: ShareAudience },
): string {
  const { audience, meeting, people, on, today, bySpeaker = false } = options
  const forTeam = audience === 'team'
  const heading = forTeam ? `Recap · ${meetingTitle(meeting, people)}` : 'Recap of our meeting'
  const day = on ? ` · ${describeDueDate(on, today)}` : ''
  const { theirIntent, myPromises, theirPromises = [] } = recap
  const nextStep = describeNextStep(recap.nextStep, today)

  const promiseLines = (
    promises: readonly { text: string; dueDate: string | null; owner?: string | null }[],
  ) =>
    promises
      .filter(({ text }) => text.trim())
      .map(({ text, dueDate, owner = null }) => {
        const name = bySpeaker ? owner?.trim() : promiseOwnerName(owner)
        return `• ${name ? `${name}: ` : ''}${text.trim()}${dueLabel(dueDate, today)}`
      })

  const blocks: Block[] = [
    [
      'Their intent',
      forTeam ? trimmed([trimmed(theirIntent.tags).join(', '), theirIntent.text]) : [],
    ],
    ['Agreed', bullets(recap.decisions)],
    ['To confirm', forTeam ? bullets(recap.openQuestions) : []],
    ['Key points', bullets(recap.keyPoints)],
    ['Next step', nextStep ? [nextStep] : []],
    ...(bySpeaker
      ? [[PROMISES_BY_SPEAKER, promiseLines([...myPromises, ...theirPromises])] as Block]
      : [
          [forTeam ? 'I promised' : 'On my side', promiseLines(myPromises)] as Block,
          [forTeam ? 'They promised' : 'On your side', promiseLines(theirPromises)] as Block,
        ]),
  ]
  return [`${heading}${day}`, '', 'Summary', recap.tldr.trim(), ...linesOf(blocks)].join('\n')
}

function teamText(recap: InternalRecap, today: string): string {
  const actions = orderedItems(recap.actionItems).map(
    ({ item: { owner, task, dueDate, done } }) =>
      `${done ? '✓' : '○'} ${owner?.trim() || 'No owner'}: ${task}${done ? ' (done)' : dueLabel(dueDate, today)}`,
  )
  const blocks: Block[] = [
    ['Decisions', bullets(recap.decisions)],
    ['Action items', actions],
    ['Blockers', bullets(recap.blockers)],
    ['Open questions', bullets(recap.openQuestions)],
  ]
  return ['Team recap', recap.summary.trim(), ...linesOf(blocks)].join('\n')
}

const linesOf = (blocks: readonly Block[]): string[] =>
  blocks.flatMap(([heading, lines]) => (lines.length > 0 ? ['', heading, ...lines] : []))

const bullets = (points: readonly string[] | undefined): string[] =>
  trimmed(points).map((point) => `• ${point}`)

const dueLabel = (dueDate: string | null, today: string): string =>
  dueDate ? ` (${describeDueDate(dueDate, today)})` : ''
