import { ConvexError } from 'convex/values'

import { showAlert } from '@/platform/notices/alerts'

import { functionName } from './functionReferences'
import { createConvexOrvoApi, type BackendClient } from './orvoApi'
import { ViewerReadiness } from './viewerReadiness'

jest.mock('@/platform/notices/alerts', () => ({ showAlert: jest.fn() }))

/** A backend that answers every function alike and keeps what it was asked. */
function backend(answer: () => unknown = () => null) {
  const asked: [path: string, args: unknown][] = []
  const run: BackendClient['query'] = async (reference, args) => {
    asked.push([functionName(reference), args])
    return answer()
  }
  const client: BackendClient = { query: run, mutation: run as never, action: run as never }
  return { client, asked }
}
const noUploads = async () => {}

test('nothing leaves before the backend has accepted the user, and nothing at all if it refuses', async () => {
  const { client, asked } = backend(() => 3)
  const gate = new ViewerReadiness()
  const uploads: string[] = []
  const api = createConvexOrvoApi(
    client,
    async (_ticket, fileUri) => void uploads.push(fileUri),
    gate,
  )
  const ticket = { method: 'PUT', url: '', headers: {}, expiresAt: '' } as const

  const count = api.newPeopleCount()
  const upload = api.putRecordingFile(ticket, 'take.m4a')
  await new Promise(setImmediate)
  expect([asked, uploads]).toEqual([[], []])

  gate.set({ state: 'ready' })
  await expect(count).resolves.toBe(3)
  await upload
  expect([asked, uploads]).toEqual([[['people/people:newCount', {}]], ['take.m4a']])

  gate.close()
  await expect(api.deletePerson('p1')).rejects.toMatchObject({
    code: 'unauthorized',
    message: 'Signed out: this account is no longer active on this phone',
  })
  expect(asked).toHaveLength(1)
})

test('changes of people and meetings travel under "patch", all others beside the id', async () => {
  const { client, asked } = backend(() => ({ unlinked: 2 }))
  const api = createConvexOrvoApi(client, noUploads)

  await api.updatePerson('p1', { company: null })
  await api.updateMeeting('m1', { title: 'Tea' })
  await api.updateIdentity('i1', { label: 'Work', identityId: 'other' } as { label: string })
  await api.getMeeting('m1')
  expect(asked).toEqual([
    ['people/people:update', { personId: 'p1', patch: { company: null } }],
    ['recording/meetings:update', { meetingId: 'm1', patch: { title: 'Tea' } }],
    ['identity/identities:update', { identityId: 'i1', label: 'Work' }],
    ['recording/meetings:get', { meetingId: 'm1', recapShape: 'v5' }],
  ])

  expect(await api.unlinkAllMacs('settings')).toBe(2)
  expect(await api.refreshCalendarEvents()).toBeUndefined()
})

test('a record that is not there is an error that says what is missing', async () => {
  const api = createConvexOrvoApi(backend().client, noUploads)
  const missing = (what: string) => ({ code: 'not_found', message: `${what} not found` })
  await expect(api.getMe()).rejects.toMatchObject(missing('Your Orvo account'))
  await expect(api.getMyCard()).rejects.toMatchObject(missing('Card'))
  await expect(api.getFollowup('m1')).rejects.toMatchObject(missing('Follow-up'))
})

test('a missing AI permission is asked for, except where the screen does so itself', async () => {
  const { client } = backend(() => {
    throw new ConvexError({ code: 'consent_required' })
  })
  const api = createConvexOrvoApi(client, noUploads)
  await expect(api.generateKeepWarm('p1')).rejects.toMatchObject({ problem: 'consent_required' })
  expect(showAlert).not.toHaveBeenCalled()
  await expect(api.regenerateRecap('m1')).rejects.toMatchObject({ code: 'forbidden' })
  expect(showAlert).toHaveBeenCalledWith(
    expect.objectContaining({ title: 'AI processing permission needed' }),
  )
})
