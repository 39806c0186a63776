import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { disk, type DiskFault } from '@/platform/testing/filesInMemory'
import { phone as lent } from '@/platform/testing/phoneInMemory'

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
import { startTalk, type RunningTalk } from './testing/startTalk'

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  // An app that has died reads its recorder no more.
  jest.spyOn(globalThis, 'setInterval').mockReturnValue(0 as never)
})
afterEach(() => jest.restoreAllMocks())

/** Breaks every single change that an action makes on the disk, each on a new phone. */
async function atEveryChange<Begun = void>(
  kind: DiskFault,
  act: (phone: Phone, begun: Begun) => Promise<unknown>,
  begin: (phone: Phone) => Promise<Begun> = (phone) => phone.record() as Promise<Begun>,
): Promise<number> {
  for (let change = 0; ; change += 1) {
    const phone = phoneWithTake()
    const begun = await begin(phone)
    const before = disk.changes
    disk.breakAt(change, kind)
    await settle(act(phone, begun))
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

const FAULTS: DiskFault[] = ['dies before', 'dies halfway', 'dies after', 'fails']

describe.each<[ending: string, end: (recorder: RunningTalk) => void]>([
  ['the person stops', ({ stop }) => stop('user')],
  ['its screen closes', ({ close }) => close()],
  ['the recorder ends by itself', ({ recorder }) => recorder.finishByItself()],
  [
    'the recorder breaks off and the person saves what there is',
    ({ recorder, stop }) => {
      recorder.report({ type: 'failed', detail: null })
      stop('after_interruption')
    },
  ],
])('a take is stopped, saved and sent when %s', (_ending, end) => {
  test.each(FAULTS)('%s', async (kind) => {
    const changes = await atEveryChange(kind, async (_phone, recorder) => end(recorder), startTalk)
    expect(changes).toBeGreaterThan(5)
  })
})

test('the app dies at any change to the disk, and once more at any change after that', async () => {
  let deaths = 0
  for (let first = 0, isFirstOver = false; !isFirstOver; first += 1) {
    for (let second = 0; ; second += 1) {
      const phone = phoneWithTake()
      await phone.record()
      const before = disk.changes
      disk.breakAt(first, 'dies halfway')
      await settle(saveAndUpload(phone))
      isFirstOver = disk.changes - before <= first
      if (isFirstOver) break

      phone.restart()
      disk.breakAt(second, 'dies halfway')
      await settle(phone.recoverAndUpload())
      if (disk.changes <= second) break
      deaths += 1
      await phone.relaunch()
      await expectNothingLost(phone)
    }
  }
  expect(deaths).toBeGreaterThan(100)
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
    'the take cannot be noted at first, and the app is killed while it records',
    async (phone) => {
      await phone.store.discardRaw(TAKE)
      const soon = setTimeout
      jest.spyOn(globalThis, 'setTimeout').mockImplementation((then) => soon(then, 0))
      disk.breakAt(1, 'fails')
      await startTalk(phone)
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
    'the backend answers "conflict" although it has no sound',
    async (phone) => {
      const recording = await phone.save()
      const { completeRecording } = phone.mock
      let refused = ''
      jest.spyOn(phone.mock, 'completeRecording').mockImplementation(async (id, ...input) => {
        refused ||= id
        if (id === refused) throw apiErrorFromProblem('conflict', 'This upload is over')
        return completeRecording(id, ...input)
      })
      expect(await settle(phone.upload(recording))).toMatchObject({ code: 'conflict' })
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
    'its meeting had arrived unnoticed, and was deleted on another device',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(2, 'unanswered')
      await settle(phone.upload(recording))
      const { progress } = (await phone.store.get(recording.id))!
      await phone.mock.deleteMeeting(progress.meetingId!)
      await settle(phone.upload((await phone.store.get(recording.id))!))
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
    'the person was deleted after a prepare that went unanswered',
    async (phone) => {
      const recording = await phone.save()
      phone.cutLineAt(0, 'unsent')
      await settle(phone.upload(recording))
      await phone.store.forgetPerson('per_lena')
      const { prepareRecording } = phone.mock
      const usedKey = recording.idempotency.prepare
      jest.spyOn(phone.mock, 'prepareRecording').mockImplementation(async (input, key) => {
        if (key === usedKey) throw apiErrorFromProblem('idempotency_key_reused', 'Another input')
        return prepareRecording(input, key)
      })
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

type TalkCase = [name: string, happens: (recorder: RunningTalk, phone: Phone) => Promise<unknown>]

test.each<TalkCase>([
  ['a call comes, and the app is killed in it', async () => (lent.isInCall = true)],
  [
    'the recorder cannot finish its file',
    async ({ stop }) => {
      lent.failing.add('stop')
      await settle(stop('user'))
    },
  ],
  [
    'the recorder cannot finish its file after its screen has gone',
    async ({ close }) => {
      lent.failing.add('stop')
      await settle(close())
    },
  ],
  [
    'the disk is full until the person has made room',
    async ({ stop, retrySave }) => {
      disk.isFull = true
      await settle(stop('user'))
      disk.isFull = false
      await settle(retrySave())
    },
  ],
  [
    'the disk is full and the person gives up',
    async ({ stop, close }) => {
      disk.isFull = true
      await settle(stop('user'))
      await settle(close())
    },
  ],
  [
    'everything ends it at once',
    async ({ stop, recorder, close }) => {
      stop('user')
      recorder.finishByItself()
      stop('max_duration')
      await settle(close())
    },
  ],
  [
    'the person is signed out',
    async ({ close }, phone) => {
      phone.viewer.close()
      await settle(close())
    },
  ],
])('%s in the middle of a talk: it still arrives', async (_name, happens) => {
  const phone = phoneWithTake()
  await happens(await startTalk(phone), phone)
  await phone.relaunch()
  await expectNothingLost(phone)
})
