import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'
import { AppSheetHost } from '@/ui/hosts/AppSheetHost'
import { sheetMotion } from '@/ui/sheet/Sheet'

import { IdentitiesScreen } from './IdentitiesScreen'

const mockWent: string[] = []
let mockIsFocused = true
jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  Stack: { Screen: () => null },
  useNavigation: () => ({ isFocused: () => mockIsFocused, getParent: () => undefined }),
  useRouter: () => ({
    dismissAll: () => {},
    navigate: (href: string) => mockWent.push(href),
  }),
}))

beforeEach(() => {
  mockWent.length = 0
  mockIsFocused = true
  Object.assign(sheetMotion, { animate: false, dismissWaitMs: 0 })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

async function open(startsAdding = false) {
  const { api, convex } = sampleBackend()
  render(
    <>
      <IdentitiesScreen startsAdding={startsAdding} />
      <AppSheetHost />
    </>,
    { wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }) },
  )
  await act(settled)
  return api
}

async function press(name: string) {
  fireEvent.press(await screen.findByRole('button', { name }))
  await act(settled)
}

test('an identity is added, renamed and archived, and the default one stays', async () => {
  const api = await open(true)
  const created = jest.spyOn(api, 'createIdentity')
  fireEvent.changeText(screen.getByLabelText('Label'), ' personal ')
  await press('Create identity')
  expect(await screen.findByRole('alert')).toHaveTextContent(
    'An unarchived identity already uses this label.',
  )
  fireEvent.changeText(screen.getByLabelText('Label'), ' Choir ')
  expect(screen.queryByRole('alert')).toBeNull()
  await press('Create identity')
  expect(created).toHaveBeenLastCalledWith({ label: 'Choir', kind: 'business', company: null })
  await waitFor(() => expect(screen.queryByText('Create identity')).toBeNull())

  await press('Actions for Choir')
  await press('Rename')
  fireEvent.changeText(await screen.findByLabelText('Label'), 'Chorus')
  await press('Save changes')
  await press('Actions for Chorus')
  await press('Archive')
  await waitFor(() => expect(screen.queryByText('Chorus')).toBeNull())

  await press('Actions for Personal')
  expect(screen.queryByText('Set as default')).toBeNull()
  expect(screen.queryByText('Edit company')).toBeNull()
  await press('Archive')
  expect(await screen.findByRole('alert')).toHaveTextContent(
    'Set another default identity before archiving this one.',
  )
})

test('a personal identity is sent without a company', async () => {
  const api = await open(true)
  const created = jest.spyOn(api, 'createIdentity')
  fireEvent.changeText(screen.getByLabelText('Company'), 'Kestu')
  fireEvent.press(screen.getByRole('radio', { name: 'Personal' }))
  fireEvent.changeText(screen.getByLabelText('Label'), 'Neighbours')
  await press('Create identity')
  expect(created).toHaveBeenCalledWith({ label: 'Neighbours', kind: 'personal' })
})

test('the card of another identity opens once that one is active, unless the user has left', async () => {
  const api = await open()
  const setActive = jest.spyOn(api, 'setActiveIdentity')
  await press('Actions for Personal')
  await press('Edit card')
  expect(setActive).not.toHaveBeenCalled()
  await waitFor(() => expect(mockWent).toEqual(['/card', '/card/edit']))

  await press('Actions for Kestu')
  mockIsFocused = false
  await press('Edit card')
  expect(setActive).toHaveBeenCalledWith('idn_kestu')
  expect(mockWent).toHaveLength(2)
})
