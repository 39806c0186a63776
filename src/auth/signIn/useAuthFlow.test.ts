import * as reporting from '@/foundations/reporting/reporting'

import { createAuthFlow, sessionActivationHandler, UNSUPPORTED_STEP_MESSAGE } from './useAuthFlow'

let reports: jest.SpyInstance
let log: jest.SpyInstance
beforeEach(() => {
  reports = jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
  log = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

const wrongPassword = Object.assign(new Error('ada@example.com is wrong'), {
  clerkError: true,
  errors: [{ code: 'form_password_incorrect', message: 'Password is incorrect.' }],
})

test('one action runs at a time, also when two start in the same moment', async () => {
  const { state, actions } = createAuthFlow()
  const started: string[] = []
  const begin = (name: string) => actions.run(name, async () => started.push(name))
  await Promise.all([begin('first'), begin('second')])
  expect(started).toEqual(['first'])
  expect(state.get().busy).toBe(false)
  await begin('third')
  expect(started).toEqual(['first', 'third'])
})

test("a refusal of the service is told by its field and logged, but is nobody's fault", async () => {
  const { state, actions } = createAuthFlow()
  await actions.run('sign in', async () => {
    throw wrongPassword
  })
  expect(state.get()).toEqual({
    busy: false,
    error: 'Password is incorrect.',
    errorField: 'password',
    notice: null,
  })
  expect(log).toHaveBeenCalledWith(
    '[auth] sign in failed: Error: [email] is wrong (code form_password_incorrect)',
  )
  expect(reports).not.toHaveBeenCalled()

  await actions.run('send code', async () => actions.setNotice('Sent.'))
  expect(state.get()).toEqual({ busy: false, error: null, errorField: null, notice: 'Sent.' })
})

test('what nobody expected is reported under its operation', async () => {
  const { state, actions } = createAuthFlow()
  await actions.run('create account', async () => {
    const sent = await actions.step('activate sign-up session', () =>
      Promise.reject(new Error('?')),
    )
    expect(sent).toBe(false)
  })
  expect(state.get().error).toBe('Something went wrong. Please try again.')
  actions.unsupported('sign-in', 'stopped')
  expect(state.get().error).toBe(UNSUPPORTED_STEP_MESSAGE)
  expect(reports.mock.calls.map(([, code, { tags }]) => [code, tags.op])).toEqual([
    ['auth.flow', 'activate_sign_up_session'],
    ['auth.flow', 'sign_in'],
  ])
})

test('only a session that still wants something is told of', () => {
  const tasks: string[] = []
  const activated = sessionActivationHandler((task) => tasks.push(task))
  activated({ session: null })
  activated({ session: { currentTask: null } })
  activated({ session: { currentTask: { key: 'choose-organization' } } })
  expect(tasks).toEqual(['choose-organization'])
})
