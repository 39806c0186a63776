import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { macShellBridge } from '@/platform/mac/macShell'

export const MAC_SHELL_BRIDGE_VERSION = 1

/** What the page asks of the Mac app, with what a good answer carries. */
type Answers = {
  /** Who the Mac app is signed in as, and whether it can open a session in this window. */
  status: { signedIn: boolean; canOpenWebSession: boolean; accountId?: string }
  /** A one-time sign-in for its account. */
  ticket: { ticket: string; expiresIn: number }
  /** To keep the session that this window uses. */
  session: unknown
  'start-sign-in': unknown
  'signed-out': unknown
}
export type MacShellQuestion = keyof Answers

const MAC_REASONS = [
  'refused',
  'unsupported',
  'not_signed_in',
  'old_link',
  'unavailable',
  'limited',
] as const
export type MacShellReason =
  (typeof MAC_REASONS)[number] | 'other' | 'no_bridge' | 'bad_reply' | 'bridge_error' | 'timeout'

export type MacShellReply<Question extends MacShellQuestion = MacShellQuestion> =
  ({ ok: true } & Answers[Question]) | { ok: false; reason: MacShellReason }

export const ASK_TIMEOUT_MS: Record<MacShellQuestion, number> = {
  status: 4000,
  ticket: 15_000,
  session: 15_000,
  'start-sign-in': 5000,
  'signed-out': 10_000,
}
/** The pauses between the attempts of `askWithRetries`. */
export const RETRY_DELAYS_MS = [1000, 3000, 9000] as const

const DETAIL_LENGTH = 200

export class MacShellBridgeError extends Error {
  override name = 'MacShellBridgeError'
}

export type Ask = <Question extends MacShellQuestion>(
  question: Question,
  args?: { sessionId?: string },
  options?: { timeoutMs?: number },
) => Promise<MacShellReply<Question>>

/** Asks the Mac app a question. Never rejects. */
export const ask: Ask = async (
  question,
  args = {},
  { timeoutMs = ASK_TIMEOUT_MS[question] } = {},
) => {
  const bridge = macShellBridge()
  if (!bridge) return { ok: false, reason: 'no_bridge' }
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    const message = { v: MAC_SHELL_BRIDGE_VERSION, type: question, ...args }
    const reply = await Promise.race([
      bridge.postMessage(message),
      new Promise<typeof TOO_LATE>((resolve) => {
        timer = setTimeout(() => resolve(TOO_LATE), timeoutMs)
      }),
    ])
    return reply === TOO_LATE ? failed(question, 'timeout') : checked(question, reply)
  } catch (thrown) {
    const error = thrown ?? new MacShellBridgeError(`${question} rejected without an error`)
    captureException(error, 'mac_shell.bridge', { tags: { op: question.replace(/\W+/g, '_') } })
    return failed(question, 'bridge_error', describeError(error).slice(0, DETAIL_LENGTH))
  } finally {
    clearTimeout(timer)
  }
}

const TOO_LATE = Symbol('too late')

function failed(question: MacShellQuestion, reason: MacShellReason, detail?: string) {
  console.warn(`[mac-shell] ${question} failed: ${reason}${detail ? `: ${detail}` : ''}`)
  return { ok: false as const, reason }
}

function checked<Question extends MacShellQuestion>(
  question: Question,
  reply: unknown,
): MacShellReply<Question> {
  const { ok, reason, ...fields } = (reply ?? {}) as Record<string, unknown>
  if (ok === false) {
    const known = MAC_REASONS.find((one) => one === reason)
    return { ok: false, reason: known ?? 'other' }
  }
  const answer = ok === true ? ANSWER_CHECKS[question](fields) : null
  if (!answer) return failed(question, 'bad_reply')
  return { ok: true, ...answer } as MacShellReply<Question>
}

const isText = (value: unknown, max: number): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= max

type AnswerCheck = (fields: Record<string, unknown>) => object | null
const nothingMore: AnswerCheck = () => ({})

/** What of an answer can be used; null when it is not one. */
const ANSWER_CHECKS: Record<MacShellQuestion, AnswerCheck> = {
  status({ signedIn, canOpenWebSession, accountId }) {
    if (typeof signedIn !== 'boolean' || typeof canOpenWebSession !== 'boolean') return null
    return { signedIn, canOpenWebSession, ...(isText(accountId, 256) && { accountId }) }
  },
  ticket({ ticket, expiresIn }) {
    const lasts = typeof expiresIn === 'number' && Number.isFinite(expiresIn) && expiresIn >= 0
    return isText(ticket, 4096) && lasts ? { ticket, expiresIn } : null
  },
  session: nothingMore,
  'start-sign-in': nothingMore,
  'signed-out': nothingMore,
}

type Retries = {
  /** Whether asking again would bring nothing else. */
  isFinal?: (reason: MacShellReason) => boolean
  stillWanted?: () => boolean
  delays?: readonly number[]
}

/** Asks again after growing pauses until the answer is good, final or no longer wanted. */
export async function askWithRetries(
  attempt: () => Promise<MacShellReply>,
  { isFinal = () => false, stillWanted = () => true, delays = RETRY_DELAYS_MS }: Retries = {},
): Promise<MacShellReply> {
  let reply = await attempt()
  for (const delay of delays) {
    if (reply.ok || isFinal(reply.reason) || !stillWanted()) return reply
    await new Promise((resolve) => setTimeout(resolve, delay))
    if (!stillWanted()) return reply
    reply = await attempt()
  }
  return reply
}
