import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import * as reporting from '@/foundations/reporting/reporting'

import { SignInScreen } from './SignInScreen'
import { SignUpScreen } from './SignUpScreen'
import { UNSUPPORTED_STEP_MESSAGE } from './useAuthFlow'

// What the identity service answers; the browser stories run its real client.
const mockSignIn = {
  create: jest.fn(),
  prepareSecondFactor: jest.fn(async () => {}),
  attemptSecondFactor: jest.fn(),
}
const mockSignUp = { create: jest.fn(), attemptEmailAddressVerification: jest.fn() }
const mockSetActive = jest.fn()
jest.mock('@clerk/expo/legacy', () => ({
  useSignIn: () => ({ isLoaded: true, signIn: mockSignIn, setActive: mockSetActive }),
  useSignUp: () => ({ isLoaded: true, signUp: mockSignUp, setActive: mockSetActive }),
}))
jest.mock('expo-router', () => ({ useRouter: () => ({ replace: jest.fn() }) }))

beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
})

function open(what: React.ReactElement) {
  const insets = { top: 0, left: 0, right: 0, bottom: 0 }
  const frame = { x: 0, y: 0, width: 390, height: 844 }
  render(
    <SafeAreaProvider initialMetrics={{ frame, insets }}>
      <SessionContext.Provider value={{ mode: 'clerk' } as SessionValue}>
        {what}
      </SessionContext.Provider>
    </SafeAreaProvider>,
  )
}
const type = (label: string, text: string) =>
  act(async () => void fireEvent.changeText(screen.getByLabelText(label), text))
const press = (label: string) => act(async () => void fireEvent.press(screen.getByLabelText(label)))

test('a sign-in begun elsewhere goes on with the code, which autofill may deliver twice', async () => {
  const order: string[] = []
  mockSignIn.attemptSecondFactor.mockResolvedValue({
    status: 'complete',
    id: 'sia_1',
    createdSessionId: 'sess_1',
  })
  mockSetActive.mockImplementation(async ({ session }) => void order.push(`active ${session}`))
  const onSessionCreated = (id: string | null, session: string) => order.push(`${id} ${session}`)
  open(<SignInScreen resume={{ email: 'ada@example.com', onSessionCreated }} />)
  expect(screen.getByText(/to ada@example.com to confirm/)).toBeVisible()

  const code = screen.getByLabelText('Code')
  await act(async () => {
    fireEvent.changeText(code, '123 456')
    fireEvent.changeText(code, '123456')
  })
  expect(mockSignIn.attemptSecondFactor).toHaveBeenCalledTimes(1)
  expect(order).toEqual(['sia_1 sess_1', 'active sess_1'])
})

test('a device that stays unknown after its code ends in clear words, not in another code', async () => {
  mockSignIn.attemptSecondFactor.mockResolvedValue({ status: 'needs_client_trust' })
  open(<SignInScreen resume={{ email: null }} />)
  expect(screen.getByText(/code to your email to confirm/)).toBeVisible()
  await type('Code', '123456')
  expect(screen.getByText(UNSUPPORTED_STEP_MESSAGE)).toBeVisible()
  expect(mockSignIn.prepareSecondFactor).not.toHaveBeenCalled()
})

test('a session that wants more than Orvo offers is told of', async () => {
  mockSignIn.create.mockResolvedValue({ status: 'complete', createdSessionId: 'sess_1' })
  mockSetActive.mockImplementation(async ({ navigate }) =>
    navigate({ session: { currentTask: { key: 'choose-organization' } } }),
  )
  open(<SignInScreen />)
  await type('Email', 'ada@example.com')
  await type('Password', 'secret')
  await press('Sign in')
  expect(screen.getByText(UNSUPPORTED_STEP_MESSAGE)).toBeVisible()
})

test('another address signs in anew after an activation that failed', async () => {
  mockSignIn.create
    .mockResolvedValueOnce({ status: 'complete', createdSessionId: 'sess_ada' })
    .mockResolvedValueOnce({ status: 'complete', createdSessionId: 'sess_bob' })
  mockSetActive.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined)
  open(<SignInScreen />)
  await type('Email', 'ada@example.com')
  await type('Password', 'secret')
  await press('Sign in')
  await type('Email', 'bob@example.com')
  await type('Password', 'other')
  await press('Sign in')
  expect(mockSetActive).toHaveBeenLastCalledWith(expect.objectContaining({ session: 'sess_bob' }))
})

test('a session that the service refuses to open is given up, and the next press signs in anew', async () => {
  const refusal = Object.assign(new Error('gone'), {
    clerkError: true,
    status: 404,
    errors: [{ code: 'resource_not_found', message: 'No session was found.' }],
  })
  mockSignIn.create
    .mockResolvedValueOnce({ status: 'complete', createdSessionId: 'sess_old' })
    .mockResolvedValueOnce({ status: 'complete', createdSessionId: 'sess_new' })
  mockSetActive.mockRejectedValueOnce(refusal).mockResolvedValue(undefined)
  open(<SignInScreen />)
  await type('Email', 'ada@example.com')
  await type('Password', 'secret')
  await press('Sign in')
  await type('Password', 'secret')
  await press('Sign in')
  expect(mockSetActive).toHaveBeenLastCalledWith(expect.objectContaining({ session: 'sess_new' }))
})

test('a sign-up that lacks a name says so, and keeps what was typed', async () => {
  mockSignUp.create.mockResolvedValue({
    status: 'missing_requirements',
    missingFields: ['last_name'],
  })
  open(<SignUpScreen />)
  await type('First name (optional)', ' Ada ')
  await type('Email', ' ada@example.com ')
  await type('Password', ' secret ')
  await press('Continue')
  expect(mockSignUp.create).toHaveBeenCalledWith({
    emailAddress: 'ada@example.com',
    password: ' secret ',
    firstName: 'Ada',
  })
  expect(screen.getByText('Please enter your first and last name.')).toBeVisible()
  expect(screen.getByLabelText('Password').props.value).toBe(' secret ')
})
