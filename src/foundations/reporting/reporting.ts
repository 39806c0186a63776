import type { ErrorEvent } from '@sentry/react-native'
import type { ComponentType } from 'react'

import { env, releaseName } from '@/foundations/settings/env'

import { startCrashClient } from './crashClient'
import { createEventLimiter } from './eventLimiter'
import {
  beforeBreadcrumb,
  beforeSend,
  derivedTags,
  errorName,
  fingerprintFor,
  MAX_CALLER_TAGS,
  MAX_CONTEXT_KEYS,
  safeCode,
  safeContext,
  safeTags,
  stackFramesIn,
  type Tags,
} from './reportRules'

export { isExpectedError } from './reportRules'

export type ReportOptions = {
  tags?: Readonly<Record<string, unknown>>
  context?: Readonly<Record<string, unknown>>
}
export type ReportLevel = 'info' | 'warning' | 'error'

const reported = new WeakSet<object>()
const limiter = createEventLimiter()
const client = env.sentryDsn ? startClient(env.sentryDsn) : null

/** Reports a failure once, under a dotted code such as "api.query". Its own message never leaves. */
export function captureException(thrown: unknown, code: string, options: ReportOptions = {}): void {
  if (!client) return
  if (isObject(thrown)) {
    if (reported.has(thrown)) return
    reported.add(thrown)
  }
  const errorCode = safeCode(code)
  const name = thrown instanceof Error ? errorName(thrown.name) : 'NonErrorThrown'
  const tags: Tags = {
    ...safeTags(options.tags, MAX_CALLER_TAGS),
    ...derivedTags(thrown),
    errorCode,
    errorName: name,
  }
  client.captureException(standIn(thrown, errorCode, name), {
    tags,
    contexts: contextsFor(options),
    fingerprint: fingerprintFor(errorCode, name, tags),
  })
}

/** Reports something notable that is not an error. */
export function captureMessage(
  code: string,
  options: ReportOptions = {},
  level: ReportLevel = 'warning',
): void {
  if (!client) return
  const errorCode = safeCode(code)
  const tags: Tags = { ...safeTags(options.tags, MAX_CALLER_TAGS), errorCode }
  client.captureMessage(errorCode, {
    level,
    tags,
    contexts: contextsFor(options),
    fingerprint: fingerprintFor(errorCode, null, tags),
  })
}

export function wrapRoot<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return client ? client.wrap(root) : root
}

function startClient(dsn: string) {
  return startCrashClient({
    dsn,
    enabled: true,
    environment: updateChannel() || env.sentryEnvironment || env.apiMode || 'development',
    release: releaseName,
    tracesSampleRate: 0,
    enableAutoPerformanceTracing: false,
    enableAppStartTracking: false,
    enableNativeFramesTracking: false,
    enableStallTracking: false,
    enableUserInteractionTracing: false,
    sendDefaultPii: false,
    enableAutoSessionTracking: false,
    sendClientReports: false,
    enableLogs: false,
    // They would leave with their own words, since they do not pass `sendable`.
    enableNativeCrashHandling: false,
    attachScreenshot: false,
    attachViewHierarchy: false,
    maxBreadcrumbs: 30,
    // Read by the native side on iOS, though the type does not list it. For Android see app.config.ts.
    ...{ enableAutoBreadcrumbTracking: false },
    // The limiter counts repeated events, so the client must not hide them from it.
    integrations: (defaults) => defaults.filter(({ name }) => name !== 'Dedupe'),
    beforeSend: sendable,
    beforeBreadcrumb,
  })
}

function sendable(event: ErrorEvent, hint: { originalException?: unknown }): ErrorEvent | null {
  // The client also catches what we have already reported and then threw on.
  if (isObject(hint.originalException) && reported.has(hint.originalException)) return null
  return limiter.admit(beforeSend(event))
}

/** The channel that brings this build its updates, such as "preview". */
function updateChannel(): string | undefined {
  try {
    // eslint-disable-next-line @typescript-eslint/no-require-imports -- not every build has it
    const { channel } = require('expo-updates') as typeof import('expo-updates')
    return channel && channel !== 'production' && /^[a-z][a-z0-9-]{0,39}$/.test(channel)
      ? channel
      : undefined
  } catch {
    // A build without over-the-air updates has no such module.
    return undefined
  }
}

/** An error that tells where it happened, but not a word of what the thrown one said. */
function standIn(thrown: unknown, code: string, name: string): Error {
  const error = new Error(code)
  error.name = name
  if (thrown instanceof Error) {
    error.stack = thrown.stack && [`${name}: ${code}`, ...framesOf(thrown.stack, thrown)].join('\n')
  }
  return error
}

/** The message stands in front of the frames, and a line of it can look like one. */
function framesOf(stack: string, { message }: Error): string[] {
  const messageAt = stack.indexOf(message)
  return stackFramesIn(messageAt < 0 ? stack : stack.slice(messageAt + message.length))
}

function contextsFor(options: ReportOptions) {
  const orvo = safeContext(options.context, MAX_CONTEXT_KEYS)
  return Object.keys(orvo).length > 0 ? { orvo } : undefined
}

const isObject = (value: unknown): value is object =>
  (typeof value === 'object' && value !== null) || typeof value === 'function'
