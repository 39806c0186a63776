import type { Recap } from '@/foundations/api/meetingRecords'

import { pageSession } from '../calendars/browserPage'
import type { StoredRevision } from '../state/mockState'

const STORAGE_KEY = 'orvo.mock.recaps'

/** A recap that changed since the sample began, with all its versions. */
export type KeptRecap = { recap: Recap; revisions: StoredRevision[] }

const errorName = (error: unknown) => (error instanceof Error ? error.name : 'NonError')

/** What was ticked, restored or written again outlives a reload of the page, as it would for real. */
export function createKeptRecaps() {
  const kept = new Map(readKept())
  return {
    all: (): ReadonlyMap<string, KeptRecap> => kept,
    keep(meetingId: string, recap: KeptRecap | null) {
      if (recap) kept.set(meetingId, recap)
      else kept.delete(meetingId)
      try {
        pageSession()?.setItem(STORAGE_KEY, JSON.stringify([...kept]))
      } catch (error) {
        console.warn(`[mock] could not keep the changed recaps: ${errorName(error)}`)
      }
    },
  }
}

function readKept(): [string, KeptRecap][] {
  try {
    return JSON.parse(pageSession()?.getItem(STORAGE_KEY) ?? '[]') as [string, KeptRecap][]
  } catch (error) {
    console.warn(`[mock] could not read the changed recaps: ${errorName(error)}`)
    return []
  }
}
