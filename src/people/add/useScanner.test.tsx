import { act, renderHook } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import {
  AddPersonFlowProvider,
  type PersonPrefill,
  useAddPersonFlow,
} from '../picker/addPersonFlow'
import { useScanner } from './useScanner'

const mockLeave = jest.fn()
jest.mock('expo-router', () => ({ useRouter: () => ({ back: mockLeave }) }))

const LENA = 'https://orvo.example/c/lena'

function open() {
  const { api, convex } = sampleBackend()
  const Signed = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  const { result } = renderHook(() => ({ scanner: useScanner(), flow: useAddPersonFlow() }), {
    wrapper: ({ children }) => (
      <Signed>
        <AddPersonFlowProvider>{children}</AddPersonFlowProvider>
      </Signed>
    ),
  })
  return {
    lookUp: jest.spyOn(api, 'lookUpPublicCard'),
    flow: result.current.flow,
    scanner: () => result.current.scanner,
    /** The camera tells of a code as long as it sees it. */
    see: (code: string) =>
      act(async () => {
        for (let time = 0; time < 5; time += 1) result.current.scanner.take(code)
        await settled()
      }),
  }
}

test('a code in view counts once, and only the user opens the way for the next', async () => {
  const { see, scanner, lookUp } = open()
  await see('x'.repeat(500))
  expect(scanner().message).toBe('That code is not a contact.')
  await see(LENA)
  expect(lookUp).not.toHaveBeenCalled()

  act(() => scanner().scanAnother())
  await see(LENA)
  expect(lookUp.mock.calls).toEqual([['lena']])
  expect(scanner().card?.displayName).toBe('Lena Okafor')

  act(() => scanner().scanAnother())
  await see(LENA)
  expect([scanner().card, lookUp.mock.calls.length]).toEqual([null, 1])
  await see('https://orvo.example/c/nobody')
  expect(scanner().message).toMatch(/^That Orvo card is not available/)
})

test('details go to the form that waits for them, once; without one the scanner says so', async () => {
  const { see, scanner, flow } = open()
  await see('wa.me/60123456789')
  expect(scanner().message).toBe('Open Add a person before scanning a card.')

  const received: PersonPrefill[] = []
  flow.receivePrefill((prefill) => received.push(prefill))
  act(() => scanner().scanAnother())
  await see('wa.me/60123456789')
  act(() => scanner().scanAnother())
  await see('wa.me/60987654321')
  expect(received).toEqual([{ phone: '+60123456789' }])
  expect(mockLeave).toHaveBeenCalledTimes(1)
})
