import { act, renderHook, waitFor } from '@testing-library/react-native'
import { type ReactNode, StrictMode } from 'react'

import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
// Compiled here, before any test's time runs.
import '@/sample-backend/createMockBackend'

import { useApi } from './backendContext'
import { api } from './functionReferences'
import { MockBackendProvider } from './MockBackendProvider'

// Jest cannot run a dynamic import.
jest.mock('./loadSampleBackend', () => ({
  loadSampleBackend: async () => jest.requireActual('@/sample-backend/createMockBackend'),
}))

const wrapper = ({ children }: { children: ReactNode }) => (
  <StrictMode>
    <MockBackendProvider>{children}</MockBackendProvider>
  </StrictMode>
)

async function openApp() {
  const app = renderHook(
    () => ({ api: useApi(), people: useOrvoQuery(api.people.people.list, { q: 'Zelda' }) }),
    { wrapper },
  )
  const names = () => app.result.current?.people.data?.items.map((person) => person.displayName)
  await waitFor(() => expect(names()).toEqual([]), { timeout: 20_000 })
  return { ...app, names }
}

test('sample data lives as long as the provider, and the next one starts afresh', async () => {
  const { result, names, rerender, unmount } = await openApp()
  await act(() => result.current.api.createPerson({ displayName: 'Zelda' }))
  rerender({})
  await waitFor(() => expect(names()).toEqual(['Zelda']))
  unmount()

  await openApp()
})

test('a screen outside every backend says what is missing', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {})
  expect(() => renderHook(useApi)).toThrow(
    'useApi must be used inside a backend provider (MockBackendProvider or LiveBackendProvider)',
  )
})
