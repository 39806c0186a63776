import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError, RecordingFileMissingError } from '@/foundations/errors/orvoApiError'

export type LocalRecordingProblem =
  'missing_source' | 'missing_file' | 'empty_file' | 'corrupt_metadata' | 'io'

/** A recording could not be kept on this phone, or read back. */
export class LocalRecordingError extends Error {
  override readonly name = 'LocalRecordingError'

  constructor(
    readonly code: LocalRecordingProblem,
    message?: string,
    cause?: unknown,
  ) {
    super(message ?? code, causedBy(cause))
  }
}

/** Too long, too large or of a kind that the backend does not take; its message is for the user. */
export class RecordingLimitError extends Error {
  override readonly name = 'RecordingLimitError'
}

export class UploadCancelledError extends Error {
  override readonly name = 'UploadCancelledError'

  constructor(message = 'The upload was cancelled') {
    super(message)
  }
}

/** The recorder gave no file to record into, or none to save. */
export class RecorderError extends Error {
  override readonly name = 'RecorderError'

  constructor(message = 'Recorder error', cause?: unknown) {
    super(message, causedBy(cause))
  }
}

/** A recording that needs the app on screen could not keep the screen on. */
export class ScreenLockError extends Error {
  override readonly name = 'ScreenLockError'

  constructor(cause?: unknown) {
    super(
      'Orvo could not keep the screen on, so it cannot record with notifications off. ' +
        'Turn notifications on in Settings, or try again.',
      causedBy(cause),
    )
  }
}

const causedBy = (cause: unknown) => (cause === undefined ? undefined : { cause })

export type StartFailureStep =
  'recording_disabled' | 'audio_session' | 'create_recorder' | 'prepare_file' | 'unknown'

const MICROPHONE_BUSY =
  'The microphone could not start. Close other apps that use it and try again.'
const NO_RECORDING_FILE =
  'Orvo could not create the recording file on this phone. Check free storage and try again.'

const START_FAILURE_SENTENCES: Record<StartFailureStep, string | null> = {
  recording_disabled: MICROPHONE_BUSY,
  audio_session:
    'The microphone is in use. End any call, close other apps that are using it, then try again.',
  create_recorder: NO_RECORDING_FILE,
  prepare_file: NO_RECORDING_FILE,
  unknown: null,
}

/** Where starting the recorder broke off. The recorder tells it only in its messages. */
export function startFailureOf(thrown: unknown): { step: StartFailureStep; osStatus?: number } {
  const message = thrown instanceof Error ? thrown.message : ''
  const osStatus = Number(/\berror (-?\d{1,12})\b/.exec(message)?.[1] ?? NaN)
  return {
    step: startFailureStep(thrown, message),
    ...(Number.isSafeInteger(osStatus) && { osStatus }),
  }
}

function startFailureStep(thrown: unknown, message: string): StartFailureStep {
  const code = (thrown as { code?: unknown } | null | undefined)?.code
  if (code === 'ERR_RECORDING_DISABLED') return 'recording_disabled'
  if (message.includes('Failed to configure audio session')) return 'audio_session'
  if (message.includes('Failed to create recorder')) return 'create_recorder'
  if (message.includes('Failed to prepare recorder')) return 'prepare_file'
  return 'unknown'
}

export const startFailureMessage = (thrown: unknown): string | null =>
  START_FAILURE_SENTENCES[startFailureOf(thrown).step]

const FILE_MISSING = 'The recording file is missing on this phone.'

const STORE_SENTENCES: Record<LocalRecordingProblem, string> = {
  missing_source: FILE_MISSING,
  missing_file: FILE_MISSING,
  empty_file: 'The recording is empty. Nothing was captured.',
  corrupt_metadata: 'The saved details for this recording are damaged.',
  io: 'Orvo could not save the recording on this phone. Check free storage and try again.',
}

/** What to tell the user when recording, saving or uploading failed. */
export function recordingErrorMessage(thrown: unknown): string {
  if (thrown instanceof RecordingLimitError || thrown instanceof ScreenLockError) {
    return thrown.message
  }
  if (thrown instanceof LocalRecordingError) return STORE_SENTENCES[thrown.code]
  if (isOrvoApiError(thrown)) {
    return thrown.cause instanceof RecordingFileMissingError ? FILE_MISSING : userMessageFor(thrown)
  }
  if (isOutOfSpace(thrown)) return STORE_SENTENCES.io
  if (thrown instanceof RecorderError) return MICROPHONE_BUSY
  return startFailureMessage(thrown) ?? userMessageFor(thrown)
}

/** Browsers tell it by name. */
const isOutOfSpace = (thrown: unknown) =>
  thrown instanceof Error && thrown.name === 'QuotaExceededError'

/** One line for the log about a failure of the file system, without the names of files. */
export const describeFsError = (thrown: unknown): string => redactFsText(describeError(thrown))

const IOS_CONTAINER = /(?:file:\/\/)?(?:\/private)?\/var\/mobile\/[^'"`‘’“”]*/g
const QUOTED = [/()“([^”]*)”/g, /()"([^"]*)"/g, /()‘((?:[^’]|’(?=[A-Za-z]))*)’/g]
// An apostrophe inside a word opens nothing and closes nothing.
const IN_STRAIGHT_QUOTES = /(^|[^A-Za-z])'((?:[^']|'(?=[A-Za-z]))*)'/g

/** The system quotes file names in its messages, and people name files after other people. */
export function redactFsText(text: string): string {
  let redacted = text.replace(IOS_CONTAINER, '<path>')
  for (const quoted of [...QUOTED, IN_STRAIGHT_QUOTES]) {
    redacted = redacted.replace(
      quoted,
      (_match, before: string, inside: string) =>
        before + (inside === '<path>' ? '<path>' : '<name>'),
    )
  }
  return redacted
}
