import type {
  ActionItem,
  Meeting,
  Recap,
  RecapContent,
  RecapRevision,
} from '@/foundations/api/meetingRecords'
import type { RecapEdit, RecapRestore, RecapRewrite } from '@/foundations/api/operations'

import { clone } from '../frame'
import type { Frame } from '../frame'
import type { Pipeline } from '../meetings/pipeline'
import type { MeetingEntry } from '../state/mockState'
import { isInternalRecap } from '../state/sampleContent'
import type { RecapHistory } from './recapHistory'
import { createRewriteAllowance } from './rewriteAllowance'

const OUTPUT_LANGUAGE_CHOICES = ['meeting', 'english', 'chinese']
const FEEDBACK_MAX = 1000
const OWNER_MAX = 100
const ACTION_ITEM_KEYS = ['owner', 'task', 'dueDate', 'done']

export function createRecaps(frame: Frame, pipeline: Pipeline, history: RecapHistory) {
  const { problem, iso, now } = frame
  const allowance = createRewriteAllowance(now)

  /** The current recap, when it is still the version that the caller saw. */
  function requireVersion(entry: MeetingEntry, version: number): Recap {
    if (!entry.recap) throw problem('not_found', 'Recap not found.')
    if (entry.recap.version !== version) {
      throw problem('version_conflict', 'The recap changed. Load the latest version and try again.')
    }
    return entry.recap
  }

  function checkVersionNumber(name: string, version: number) {
    if (!Number.isInteger(version) || version < 1) {
      throw problem('validation_failed', `${name} must be a positive integer.`)
    }
  }

  function checkEdit(edit: RecapEdit['content'], content: RecapContent) {
    const editIsInternal = 'kind' in edit && edit.kind === 'internal'
    if (editIsInternal !== isInternalRecap(content)) {
      throw problem('validation_failed', 'The edit does not match the kind of recap.')
    }
    const unknownKey = Object.keys(edit).find(
      (key) => key !== 'kind' && !Object.hasOwn(content, key),
    )
    if (unknownKey !== undefined) {
      throw problem('validation_failed', `Unrecognized key: ${unknownKey}`)
    }
  }

  function checkedActionItem(item: ActionItem, place: number): ActionItem {
    const unknownKey = Object.keys(item).find((key) => !ACTION_ITEM_KEYS.includes(key))
    if (unknownKey !== undefined) {
      throw problem('validation_failed', `actionItems.${place}: unrecognized key: ${unknownKey}`)
    }
    if ((item.owner?.length ?? 0) > OWNER_MAX) {
      throw problem(
        'validation_failed',
        `actionItems.${place}.owner must be at most ${OWNER_MAX} characters`,
      )
    }
    const { done, ...rest } = item
    return done === true ? { ...rest, done } : rest
  }

  return {
    listRecapRevisions(meetingId: string): RecapRevision[] {
      const current = pipeline.find(meetingId)?.recap?.version
      return history
        .of(meetingId)
        .map(({ summary }) => ({ ...summary, isCurrent: summary.version === current }))
    },

    restoreRecapRevision({ meetingId, revisionId, expectedVersion }: RecapRestore): Recap {
      checkVersionNumber('expectedVersion', expectedVersion)
      const entry = pipeline.require(meetingId)
      const recap = requireVersion(entry, expectedVersion)
      const revision = history.of(meetingId).find(({ summary }) => summary.id === revisionId)
      if (!revision) throw problem('not_found', 'Recap revision not found.')
      if (revision.summary.version === recap.version) {
        throw problem('invalid_state', 'That revision is already the current version.')
      }
      entry.recap = {
        ...recap,
        version: recap.version + 1,
        author: 'user',
        content: clone(revision.content),
        // Tells on whose side the promises of this very content stand.
        promisesBySpeaker: revision.promisesBySpeaker,
        updatedAt: iso(),
      }
      history.add(entry.recap, 'restored', revisionId)
      return entry.recap
    },

    updateRecap(meetingId: string, { baseVersion, content: edit }: RecapEdit): Recap {
      checkVersionNumber('baseVersion', baseVersion)
      const entry = pipeline.require(meetingId)
      const recap = requireVersion(entry, baseVersion)
      checkEdit(edit, recap.content)
      const content = { ...clone(recap.content), ...edit } as RecapContent
      if (isInternalRecap(content) && 'actionItems' in edit) {
        content.actionItems = content.actionItems.map(checkedActionItem)
      }
      entry.recap = {
        ...recap,
        version: recap.version + 1,
        author: 'user',
        content,
        updatedAt: iso(),
      }
      history.add(entry.recap, 'edited')
      return entry.recap
    },

    regenerateRecap(
      meetingId: string,
      { feedback, language }: RecapRewrite = {},
    ): { meeting: Meeting } {
      const entry = pipeline.require(meetingId)
      const { meeting } = entry
      const feedbackLength = feedback?.trim().length ?? 1
      if (feedbackLength < 1 || feedbackLength > FEEDBACK_MAX) {
        throw problem('validation_failed', `feedback must be 1 to ${FEEDBACK_MAX} characters`)
      }
      if (language !== undefined && !OUTPUT_LANGUAGE_CHOICES.includes(language)) {
        throw problem(
          'validation_failed',
          `language must be one of ${OUTPUT_LANGUAGE_CHOICES.join(', ')}`,
        )
      }
      const { status, failureReason } = meeting
      if (status !== 'ready' && !(status === 'failed' && failureReason === 'recap_failed')) {
        throw problem(
          'invalid_state',
          `Meeting ${meetingId} has no transcript to write a recap from`,
        )
      }
      const retryAfterMs = allowance.take()
      if (retryAfterMs > 0) {
        throw problem('rate_limited', 'Too many recap rewrites. Try again later.', { retryAfterMs })
      }
      if (language !== undefined) meeting.recapLanguage = language
      entry.recappingSpeakerRevision = entry.speakerRevision ?? 0
      pipeline.start(entry, 'recapping')
      return { meeting }
    },
  }
}
