import type { Recap, RecapRevision } from '@/foundations/api/meetingRecords'

import { clone } from '../frame'
import { SAMPLE_CAST } from '../state/sampleCast'
import type { MeetingEntry, StoredRevision } from '../state/mockState'

const PROMPT_VERSION = 'meeting-recap-v3'
const OLDER_SUMMARY = 'Lena runs operations at Brightfin. She asked how recaps reach a whole team.'

export type RecapHistory = ReturnType<typeof createRecapHistory>

/** Every version that a meeting's recap ever had, newest first. */
export function createRecapHistory(newId: (prefix: string) => string) {
  const revisions = new Map<string, StoredRevision[]>()

  const revisionOf = (
    recap: Recap,
    id: string,
    origin: RecapRevision['origin'],
    restoredFromRevisionId: string | null = null,
  ): StoredRevision => ({
    summary: {
      id,
      version: recap.version,
      createdAt: recap.updatedAt,
      origin,
      isCurrent: true,
      restoredFromRevisionId,
      promptVersion: origin === 'generated' ? PROMPT_VERSION : null,
    },
    content: clone(recap.content),
    promisesBySpeaker: recap.promisesBySpeaker,
  })

  return {
    /** The sample begins with one revision for each recap, and with two for the newest meeting. */
    seed(entries: Iterable<MeetingEntry>) {
      for (const { recap } of entries) {
        if (!recap) continue
        const { meetingId } = recap
        const seeded = () => revisionOf(recap, `rev_${meetingId}_${recap.version}`, 'generated')
        if (meetingId !== SAMPLE_CAST.meetupProspect.meetingId) {
          revisions.set(meetingId, [seeded()])
          continue
        }
        const older = seeded()
        older.summary.isCurrent = false
        if ('tldr' in older.content) older.content.tldr = OLDER_SUMMARY
        recap.version = 2
        revisions.set(meetingId, [seeded(), older])
      }
    },

    add(recap: Recap, origin: RecapRevision['origin'], restoredFromRevisionId?: string) {
      const revision = revisionOf(recap, newId('rev'), origin, restoredFromRevisionId)
      revisions.set(recap.meetingId, [revision, ...(revisions.get(recap.meetingId) ?? [])])
    },

    of: (meetingId: string): readonly StoredRevision[] => revisions.get(meetingId) ?? [],

    forget: (meetingId: string) => void revisions.delete(meetingId),
  }
}
