import type { PrepareReply } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { isOrvoApiError, isRefusal } from '@/foundations/errors/orvoApiError'

import type { LocalRecording } from '../store/localRecording'
import {
  debriefPrepareInput,
  hasLinks,
  isDebrief,
  recordingPrepareInput,
  withoutLinks,
} from './uploadRules'

export type Preparation = {
  api: OrvoApi
  recording: LocalRecording
  warn: (line: string) => void
  /** Ends the key of a prepare that must not be answered like the first one. */
  newKey: () => string
}

/** The backend has seen the key with other details. */
export const isKeyReused = (thrown: unknown): boolean =>
  isOrvoApiError(thrown) && thrown.problem === 'idempotency_key_reused'

/** Asks for a meeting and a ticket to send its sound to; again, when the recording has a meeting. */
export function prepareUpload(
  preparation: Preparation,
  meetingId: string | null,
): Promise<PrepareReply> {
  const { prepare } = preparation.recording.idempotency
  if (!meetingId) return prepareNewMeeting(preparation, prepare)
  return isDebrief(preparation.recording)
    ? replaceDebrief(preparation, meetingId)
    : prepareKnownMeeting(preparation, meetingId)
}

const nextKey = ({ recording, newKey }: Preparation) =>
  `${recording.idempotency.prepare}_${newKey()}`

async function prepareNewMeeting(preparation: Preparation, key: string): Promise<PrepareReply> {
  const { recording } = preparation
  try {
    return await askForMeeting(preparation, recording, key)
  } catch (refusal) {
    if (!isRefusal(refusal, 'not_found', 'validation') || !hasLinks(recording)) throw refusal
    // A person, event or identity may be gone by now. What was said matters more than the link.
    return askForMeeting(preparation, withoutLinks(recording), `${key}_unlinked`)
  }
}

async function askForMeeting(
  preparation: Preparation,
  asked: LocalRecording,
  key: string,
): Promise<PrepareReply> {
  const { api } = preparation
  const ask = (askedKey: string) =>
    isDebrief(asked)
      ? api.prepareDebrief(debriefPrepareInput(asked), askedKey)
      : api.prepareRecording(recordingPrepareInput(asked), askedKey)
  try {
    return await ask(key)
  } catch (refusal) {
    if (!isKeyReused(refusal)) throw refusal
    // The recording has changed since the key was first used: its person was deleted, for example.
    return ask(nextKey(preparation))
  }
}

async function prepareKnownMeeting(
  preparation: Preparation,
  meetingId: string,
): Promise<PrepareReply> {
  const { api, recording } = preparation
  try {
    return await api.prepareRecording(
      recordingPrepareInput(recording, meetingId),
      nextKey(preparation),
    )
  } catch (refusal) {
    if (!isRefusal(refusal, 'not_found') || (await isMeetingThere(api, meetingId))) throw refusal
    // Deleted on another device, while its sound is only here.
    return prepareNewMeeting(preparation, nextKey(preparation))
  }
}

async function isMeetingThere(api: OrvoApi, meetingId: string): Promise<boolean> {
  try {
    await api.getMeeting(meetingId)
    return true
  } catch (error) {
    if (isRefusal(error, 'not_found')) return false
    throw error
  }
}

/** The backend takes a debrief's sound only into a new meeting. */
async function replaceDebrief(preparation: Preparation, meetingId: string): Promise<PrepareReply> {
  const { api, warn } = preparation
  await api.deleteMeeting(meetingId).catch((refusal: unknown) => {
    if (!isRefusal(refusal, 'not_found')) throw refusal
  })
  warn(`[recording] replaced empty debrief meeting ${meetingId} to retry its upload`)
  return prepareNewMeeting(preparation, nextKey(preparation))
}
