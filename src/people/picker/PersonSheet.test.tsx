import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import type { PersonRef } from './personRef'
import { PersonSheet } from './PersonSheet'

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)

beforeEach(() => void jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('a person who is added after the sheet was closed is not chosen any more', async () => {
  const { api, convex } = sampleBackend()
  const create = api.createPerson
  const answers: (() => void)[] = []
  jest.spyOn(api, 'createPerson').mockImplementation(async (input) => {
    await new Promise<void>((resolve) => answers.push(resolve))
    return create(input)
  })
  const chosen: (string | undefined)[] = []
  const onChoose = (person: PersonRef | null) => chosen.push(person?.name)
  const sheet = (visible: boolean) => (
    <PersonSheet visible={visible} selectedId={null} onClose={() => {}} onChoose={onChoose} />
  )
  const { rerender } = render(sheet(true), {
    wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }),
  })
  const pass = () => act(() => jest.advanceTimersByTimeAsync(300))
  async function addAnn() {
    fireEvent.press(screen.getByText('Add "Ann" as someone new'))
    await pass()
  }
  fireEvent.changeText(screen.getByPlaceholderText('Type their name'), 'Ann')
  await pass()
  await addAnn()

  rerender(sheet(false))
  rerender(sheet(true))
  await pass()
  answers[0]!()
  await pass()
  expect(chosen).toEqual([])
  fireEvent.press(screen.getByRole('button', { name: 'Ann' }))
  expect(chosen).toEqual(['Ann'])
})
