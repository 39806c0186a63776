import type { Recap, RecapRevision } from '@/foundations/api/meetingRecords'

import { clone } from '../frame'
import type { MeetingEntry, StoredRevision } from '../state/mockState'
import { SAMPLE_CAST } from '../state/sampleCast'
import { createKeptRecaps } from './keptRecaps'

const PROMPT_VERSION = 'meeting-recap-v3'
const OLDER_SUMMARY = 'Lena runs operations at Brightfin. She asked how recaps reach a whole team.'

export type RecapHistory = ReturnType<typeof createRecapHistory>

/** Every version that a meeting's recap ever had, newest first. */
export function createRecapHistory() {
  const revisions = new Map<string, StoredRevision[]>()
  const kept = createKeptRecaps()

  const revisionOf = (
    recap: Recap,
    origin: RecapRevision['origin'],
    restoredFromRevisionId: string | null = null,
  ): StoredRevision => ({
    summary: {
      id: `rev_${recap.meetingId}_${recap.version}`,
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
      for (const entry of entries) {
        const { recap } = entry
        if (!recap) continue
        const changed = kept.all().get(recap.meetingId)
        if (changed) {
          entry.recap = clone(changed.recap)
          revisions.set(recap.meetingId, changed.revisions)
          continue
        }
        const { meetingId } = recap
        const seeded = () => revisionOf(recap, 'generated')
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
      const revision = revisionOf(recap, origin, restoredFromRevisionId)
      const all = [revision, ...(revisions.get(recap.meetingId) ?? [])]
      revisions.set(recap.meetingId, all)
      kept.keep(recap.meetingId, { recap, revisions: all })
    },

    of: (meetingId: string): readonly StoredRevision[] => revisions.get(meetingId) ?? [],

    forget(meetingId: string) {
      revisions.delete(meetingId)
      kept.keep(meetingId, null)
    },
  }
}
