import { createConvexOrvoApi, type OrvoApi, type Uploader } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { storageRefusal } from '@/foundations/live/putToTicket'
import { disk, files } from '@/platform/testing/filesInMemory'
import { resetPhone, SAID } from '@/platform/testing/phoneInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'

import { activeTakes, markTakeActive, markTakeSettled } from '../../store/activeTakes'
import {
  createFileRecordingStore,
  type LocalRecording,
  type RecordingToSave,
} from '../../store/recordingStore'
import { uploadLocalRecording } from '../uploadLocalRecording'

export const TAKE = `${files.documents}Audio/recording-3f2b8c1e-5d4a-4b6f-9e7d-0a1b2c3d4e5f.m4a`
export const TALK = SAID

/** "unsent": the line is cut before the call; "unanswered": after it; "dies": as that, with the app. */
export type CallFault = 'unsent' | 'unanswered' | 'dies'

type ApiCall = (...args: unknown[]) => Promise<unknown>

/** A phone with one take on it, and a backend that remembers what it received. */
export function phoneWithTake() {
  disk.clear()
  resetPhone()
  activeTakes().forEach(markTakeSettled)
  const received: string[] = []
  const backend = sampleBackend({
    retainUploadedFile: async (address) => void received.push(disk.contentOf(address) ?? 'nothing'),
  })
  jest.spyOn(Date, 'now').mockImplementation(() => backend.clock.now)

  const calls: string[] = []
  let fault: { at: number; kind: CallFault } | null = null
  const faulty = (api: OrvoApi) =>
    new Proxy(api, {
      get: (target, name: keyof OrvoApi) =>
        (async (...args) => {
          const kind = fault?.at === calls.length ? fault.kind : null
          calls.push(name)
          if (kind === 'unsent') throw cut()
          const answer = await (target[name] as ApiCall)(...args)
          if (kind === 'unanswered') throw cut()
          return kind === 'dies' ? new Promise(() => {}) : answer
        }) satisfies ApiCall,
    })

  /** Storage knows nothing of the backend, only how long a ticket lasts. */
  const uploader: Uploader = async (ticket, address, onProgress) => {
    if (Date.parse(ticket.expiresAt) <= backend.clock.now) throw storageRefusal(403, '')
    return backend.mock.putRecordingFile(ticket, address, onProgress)
  }
  const signedIn = () => {
    const viewer = new ViewerReadiness('ready')
    return { viewer, api: faulty(createConvexOrvoApi(backend.convex, uploader, viewer)) }
  }

  const take = (): RecordingToSave => ({
    sourceUri: TAKE,
    transfer: 'move',
    contentType: 'audio/mp4',
    extension: '.m4a',
    durationSec: 90,
    personName: 'Lena',
    meeting: {
      source: 'in_person',
      personId: 'per_lena',
      context: null,
      startedAt: new Date(backend.clock.now).toISOString(),
      consentRecorded: true,
    },
  })

  const phone = {
    ...backend,
    /** The same backend over a line that never breaks. */
    sampleApi: backend.api,
    calls,
    received,
    take,
    startedAt: new Date(backend.clock.now).toISOString(),
    ...signedIn(),
    store: createFileRecordingStore('user_1'),

    /** Breaks the call to the backend that comes after `before` others. */
    cutLineAt(before: number, kind: CallFault) {
      fault = { at: calls.length + before, kind }
    },

    /** What the recorder does first, and has done when the app dies in the middle of a talk. */
    async record() {
      disk.put(TAKE, TALK)
      markTakeActive(TAKE)
      await phone.store.noteRawTake({
        uri: TAKE,
        startedAt: phone.startedAt,
        capture: 'in_person',
        contentType: 'audio/mp4',
        extension: '.m4a',
      })
    },

    save: (more: Partial<RecordingToSave> = {}) => phone.store.save({ ...take(), ...more }),

    /** The app is dead and starts again. */
    restart() {
      disk.restart()
      disk.isFull = false
      fault = null
      activeTakes().forEach(markTakeSettled)
      phone.store = createFileRecordingStore('user_1')
      Object.assign(phone, signedIn())
    },
    async relaunch() {
      phone.restart()
      await phone.store.recoverRawTakes(activeTakes())
    },
    async recoverAndUpload() {
      await phone.store.recoverRawTakes(activeTakes())
      const { recordings } = await phone.store.list()
      for (const recording of recordings) await phone.upload(recording)
    },

    upload: (recording: LocalRecording) =>
      uploadLocalRecording({ api: phone.api, store: phone.store }, recording),
  }

  return phone
}

export type Phone = ReturnType<typeof phoneWithTake>

const cut = () => new OrvoApiError('network', 'The line was cut')

/**
 * Lets a call run until it ends, or until nothing moves any more because the app has died in it. Answers
 * its failure, if it had one.
 */
export async function settle(call: unknown): Promise<unknown> {
  let failure: unknown
  Promise.resolve(call).catch((error: unknown) => (failure = error))
  // Disk and backend answer at once here, so a turn of the clock lets everything happen that can.
  await new Promise((resolve) => setTimeout(resolve, 0))
  await new Promise((resolve) => setTimeout(resolve, 0))
  return failure
}

/** Whatever has happened: the talk is on the phone or has arrived, and what waits can be sent. */
export async function expectNothingLost(phone: Phone): Promise<void> {
  const { recordings, problems } = await phone.store.list()
  expect(problems).toEqual([])
  for (const recording of recordings) {
    expect(disk.contentOf(phone.store.uriOf(recording))).toBe(TALK)
    await phone.upload(recording)
  }
  expect(phone.received.length).toBeGreaterThan(0)
  expect(new Set(phone.received)).toEqual(new Set([TALK]))
  const { items } = await phone.mock.listMeetings({ status: 'transcribing' })
  expect(items.filter(({ createdAt }) => createdAt >= phone.startedAt)).toHaveLength(1)
  // Nothing is left behind, neither sound nor details nor notes.
  expect(disk.addresses()).toEqual([])
}
