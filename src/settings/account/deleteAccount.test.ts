import type { OrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { disk } from '@/platform/testing/filesInMemory'
import { sessionOpened } from '@/recording/recorder/openSessions'
import { recordingStoreFor } from '@/recording/store/recordingStore'
import { phoneWithTake } from '@/recording/upload/testing/phone'

import { leaveDeletedAccount, requestDeletion, resumeLeaving } from './deleteAccount'

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

test('an answer that says the account is being deleted counts as accepted', async () => {
  const refusing = (error: Error) =>
    ({ requestDeletion: () => Promise.reject(error) }) as unknown as OrvoApi
  const pending = apiErrorFromProblem('account_deletion_pending', 'Deletion is pending.')
  await expect(requestDeletion(refusing(pending), null)).resolves.toBe('accepted')
  const lost = new OrvoApiError('network', 'No answer')
  await expect(requestDeletion(refusing(lost), null)).rejects.toBe(lost)
})

test('nothing of the account stays on the phone, also when signing out fails', async () => {
  const phone = phoneWithTake()
  await phone.record()
  const store = recordingStoreFor('user_1')
  await store.save(phone.take())
  const order: string[] = []
  const closed = sessionOpened({ discard: async () => void order.push('take discarded') })
  const viewer = new ViewerReadiness('ready')
  viewer.subscribe(() => order.push(viewer.current.state))

  await leaveDeletedAccount({
    store,
    viewer,
    signOut: async () => {
      order.push('signing out')
      throw new OrvoApiError('network', 'No connection')
    },
  })
  closed()

  expect(order).toEqual(['take discarded', 'failed', 'signing out'])
  expect((await store.list()).recordings).toEqual([])
  // Only the mark that keeps other windows from saving more.
  expect(disk.addresses()).toEqual([expect.stringMatching(/user_1\/closed$/)])
  await expect(viewer.whenReady()).rejects.toMatchObject({ problem: 'account_deletion_pending' })
})

test('a deletion goes on after the app was closed in the middle, for nobody else', async () => {
  const store = recordingStoreFor('user_1')
  const phone = phoneWithTake()
  await phone.record()
  await store.save(phone.take())
  const signOut = jest.fn(async () => {})
  const account = { store, viewer: new ViewerReadiness('ready'), signOut }
  void requestDeletion({ requestDeletion: () => new Promise(() => {}) } as never, 'user_1')

  await resumeLeaving('user_2', account)
  expect((await store.list()).recordings).toHaveLength(1)
  await resumeLeaving('user_1', account)
  expect((await store.list()).recordings).toEqual([])
  await resumeLeaving('user_1', account)
  expect(signOut).toHaveBeenCalledTimes(1)
})
