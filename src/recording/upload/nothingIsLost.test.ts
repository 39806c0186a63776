import { disk, type DiskFault } from '@/platform/testing/filesInMemory'

import { markTakeSettled } from '../store/activeTakes'
import { deleteRecordingEverywhere } from './deleteEverywhere'
import { joinUpload } from './runningUploads'
import {
  expectNothingLost,
  phoneWithTake,
  settle,
  TAKE,
  TALK,
  type CallFault,
  type Phone,
} from './testing/phone'

jest.mock('@/platform/files', () => jest.requireActual('@/platform/testing/filesInMemory'))
jest.mock('expo-crypto', () => ({
  randomUUID: () => jest.requireActual<typeof import('node:crypto')>('node:crypto').randomUUID(),
}))

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

/** Breaks every single change that an action makes on the disk, each on a new phone. */
async function atEveryChange(
  kind: DiskFault,
  act: (phone: Phone) => Promise<unknown>,
): Promise<number> {
  for (let change = 0; ; change += 1) {
    const phone = phoneWithTake()
    await phone.record()
    const before = disk.changes
    disk.breakAt(change, kind)
    await settle(act(phone))
    if (disk.changes - before <= change) return change
    await phone.relaunch()
    await expectNothingLost(phone)
  }
}

const saveAndUpload = async (phone: Phone) => phone.upload(await phone.save())

describe('the disk gives out or the app dies at any change it makes to the disk', () => {
  test.each<DiskFault>(['dies before', 'dies halfway', 'dies after', 'fails'])(
    'saving and uploading: %s',
    async (kind) => expect(await atEveryChange(kind, saveAndUpload)).toBeGreaterThan(8),
  )

  test.each<DiskFault>(['dies before', 'dies halfway', 'dies after', 'fails'])(
    'recovering a take after a first death: %s',
    async (kind) => {
      const recover = (phone: Phone) => {
        markTakeSettled(TAKE)
        return phone.store.recoverRawTakes(new Set())
      }
      expect(await atEveryChange(kind, recover)).toBeGreaterThan(3)
    },
  )
})

describe('the network cuts or the app dies at any call to the backend', () => {
  test.each<CallFault>(['unsent', 'unanswered', 'dies'])('%s', async (kind) => {
    let call = 0
    for (; ; call += 1) {
      const phone = phoneWithTake()
      await phone.record()
      const recording = await phone.save()
      phone.cutLineAt(call, kind)
      await settle(phone.upload(recording))
      if (phone.calls.length <= call) break
      await phone.relaunch()
      await expectNothingLost(phone)
    }
    expect(call).toBe(3)
  })
})

const MINUTES = 60_000

type Case = [name: string, happens: (phone: Phone) => Promise<unknown>]

test.each<Case>([
  ['the app is killed while it records', async () => {}],
  [
    'the app has moved to another folder since it was killed',
    async () => {
      disk.remove(TAKE)
      disk.put(TAKE.replace('/Audio/', '/ExpoAudio/'), TALK)
    },
  ],
  [
    'the disk is full when the take is saved',
    async (phone) => {
      disk.isFull = true
      expect(await settle(phone.save())).toMatchObject({ code: 'io' })
      // Then the person makes room and presses "Try again".
      disk.isFull = false
      await phone.save()
    },
  ],
  [
    'the disk stays full until the app starts again',
    async (phone) => {
      disk.isFull = true
      await settle(phone.save())
    },
  ],
  [
    'storage refuses the file',
    async (phone) => {
      const refusal = new Error('Storage refused the upload (HTTP 503)')
      jest.spyOn(phone.mock, 'putRecordingFile').mockRejectedValueOnce(refusal)
      expect(await settle(saveAndUpload(phone))).toBeDefined()
    },
  ],
  [
    'the ticket runs out before the file is sent',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(0, 'unanswered')
      await settle(phone.upload(recording))
      phone.clock.now += 20 * MINUTES
    },
  ],
  [
    'the ticket runs out before the backend hears of the file',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(2, 'unsent')
      await settle(phone.upload(recording))
      phone.clock.now += 20 * MINUTES
    },
  ],
  [
    'the backend answers "conflict", for it has the sound already',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(2, 'unsent')
      await settle(phone.upload(recording))
      const { progress } = (await phone.store.get(recording.id))!
      await phone.mock.completeRecording(progress.recordingId!, {}, 'another-key')
    },
  ],
  [
    'the meeting was deleted on another device',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(2, 'unsent')
      await settle(phone.upload(recording))
      const { progress } = (await phone.store.get(recording.id))!
      await phone.mock.deleteMeeting(progress.meetingId!)
      expect(await settle(phone.upload((await phone.store.get(recording.id))!))).toMatchObject({
        code: 'not_found',
      })
    },
  ],
  [
    'the person was deleted while the recording waited',
    async (phone) => {
      await phone.save()
      await phone.mock.deletePerson('per_lena')
    },
  ],
  [
    'two callers upload at once',
    async (phone) => {
      const { id } = await phone.save()
      const [first, second] = [1, 2].map(() => joinUpload(phone.api, phone.store, id).outcome)
      expect(await first).toBe(await second)
      expect(phone.received).toHaveLength(1)
    },
  ],
  [
    'the person signs out in the middle of a take',
    async (phone) => {
      phone.viewer.close()
      await phone.save()
    },
  ],
  [
    'the person signs out in the middle of an upload',
    async (phone) => {
      const upload = saveAndUpload(phone)
      phone.viewer.close()
      expect(await settle(upload)).toMatchObject({ problem: 'unauthenticated' })
    },
  ],
  [
    'deleting it fails for want of a network',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(1, 'unsent')
      await settle(phone.upload(recording))
      phone.cutLineAt(0, 'unsent')
      const { api, store } = phone
      const deletion = deleteRecordingEverywhere(api, store, recording.id, { policy: 'discard' })
      expect(await settle(deletion)).toMatchObject({ code: 'network' })
    },
  ],
])('%s: the talk still arrives', async (_name, happens) => {
  const phone = phoneWithTake()
  await phone.record()
  await happens(phone)
  await phone.relaunch()
  await expectNothingLost(phone)
})
