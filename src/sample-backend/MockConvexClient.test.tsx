import { render, screen, waitFor } from '@testing-library/react-native'
import { ConvexProvider, useConvexConnectionState, useMutation, useQuery } from 'convex/react'
import type { ConvexReactClient } from 'convex/react'
import { makeFunctionReference } from 'convex/server'
import { act } from 'react'
import { Text } from 'react-native'

import { api as functions } from '@/foundations/api/functionReferences'

import { createMockClient } from './createMockClient'
import { createMockConvexClient } from './MockConvexClient'
import { sampleBackend } from './testing/sampleBackend'

const readValue = makeFunctionReference<'query'>('test/values:read')
const write = makeFunctionReference<'mutation'>('test/values:write')

/** A backend with one value, whose answers the test lets go when it likes. */
function held() {
  const waiting: ((value: unknown) => void)[] = []
  const mock = createMockClient({ seed: false, latencyMs: 0 })
  const client = createMockConvexClient(mock, {
    'test/values:read': () => new Promise((resolve) => waiting.push(resolve)),
    'test/values:write': async ({ fail }) => {
      if (fail) throw new Error('no')
      return 'written'
    },
  })
  const answer = async (fetch: number, value: unknown) => {
    waiting[fetch]?.(value)
    await new Promise(setImmediate)
  }
  return { mock, client, answer, fetches: () => waiting.length }
}

test('the fetch started last wins, in whatever order the answers come', async () => {
  const { mock, client, answer, fetches } = held()
  const watch = client.watchQuery(readValue)
  const updates = jest.fn()
  const stop = watch.onUpdate(updates)
  // The same question again: one fetch serves both.
  client.watchQuery(readValue, {}).onUpdate(() => updates())
  expect(watch.localQueryResult()).toBeUndefined()

  mock.changed()
  await answer(1, 'new')
  await answer(0, 'old')
  expect(watch.localQueryResult()).toBe('new')
  expect([fetches(), updates.mock.calls.length]).toEqual([2, 2])

  // Nobody is left to hear the answer; whoever comes next begins afresh.
  client.close()
  stop()
  mock.changed()
  expect(fetches()).toBe(2)
  expect(watch.localQueryResult()).toBeUndefined()
})

test('a command ends only after everything watched was read again; a failed one and a query refresh nothing', async () => {
  const { client, answer, fetches } = held()
  const watch = client.watchQuery(readValue)
  watch.onUpdate(() => {})
  await answer(0, 'before')

  await expect(client.mutation(write, { fail: true })).rejects.toThrow('no')
  await client.query(write)
  expect(fetches()).toBe(1)

  const done = jest.fn()
  const command = client.action(write).then(done)
  await new Promise(setImmediate)
  expect([fetches(), done.mock.calls.length]).toEqual([2, 0])
  await answer(1, 'after')
  await command
  expect(done).toHaveBeenCalledWith('written')
  expect(watch.localQueryResult()).toBe('after')
  client.close()
})

test('refusals look like those of the live backend', async () => {
  const { convex } = sampleBackend()
  const update = convex.mutation(functions.recording.meetings.update, {
    meetingId: 'mtg_x',
    patch: { title: 'A' },
  })
  await expect(update).rejects.toMatchObject({
    name: 'ConvexError',
    message: '[CONVEX (recording/meetings:update)] [Request ID: req_mock] Server Error',
    data: { code: 'not_found', message: 'Meeting mtg_x not found', errorName: 'OrvoError' },
  })
  await expect(
    convex.query(functions.recording.meetings.get, { meetingId: 'mtg_x' }),
  ).resolves.toBeNull()
  await expect(convex.query(functions.recording.meetings.get)).rejects.toThrow(
    new TypeError('Mock backend: argument "meetingId" must be a string'),
  )
  await expect(convex.query(functions.cards.wallet.availability)).rejects.toThrow(
    'Mock backend has no function "cards/wallet:availability"',
  )
})

test('the library’s own hooks work over it: a list follows a command, and a lost connection shows', async () => {
  const { convex } = sampleBackend({ seed: false })
  let addPerson: (person: { displayName: string }) => Promise<unknown> = async () => {}
  function People() {
    const people = useQuery(functions.people.people.list, {})
    const { isWebSocketConnected } = useConvexConnectionState()
    addPerson = useMutation(functions.people.people.create)
    const names = people?.items.map(({ displayName }) => displayName).join() ?? 'loading'
    return <Text>{`${names || 'nobody'} ${isWebSocketConnected ? 'online' : 'offline'}`}</Text>
  }
  render(
    <ConvexProvider client={convex as unknown as ConvexReactClient}>
      <People />
    </ConvexProvider>,
  )
  expect(screen.getByText('loading online')).toBeTruthy()
  await waitFor(() => screen.getByText('nobody online'))
  await act(() => addPerson({ displayName: 'Ines' }))
  expect(screen.getByText('Ines online')).toBeTruthy()
  act(() => convex.setConnected(false))
  expect(screen.getByText('Ines offline')).toBeTruthy()
})
