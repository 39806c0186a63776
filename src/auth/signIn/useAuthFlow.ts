import { useState, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { captureException, isExpectedError } from '@/foundations/reporting/reporting'

import {
  authErrorField,
  authErrorMessage,
  type AuthField,
  describeAuthError,
  OrvoAuthError,
} from '../authErrors'

export const UNSUPPORTED_STEP_MESSAGE =
  'This account needs a sign-in step that Orvo does not support yet. Please contact support.'

export type AuthFlowState = {
  busy: boolean
  error: string | null
  /** The field the error is about; none when it is about the form as a whole. */
  errorField: AuthField | null
  notice: string | null
}

const QUIET = { error: null, errorField: null, notice: null }

/** Runs the steps of a sign-in screen one at a time, and turns their failures into words. */
export function createAuthFlow() {
  const state = createStore<AuthFlowState>({ busy: false, ...QUIET })
  const change = (part: Partial<AuthFlowState>) => state.set({ ...state.get(), ...part })
  // Autofill and double taps start a step twice before the screen has been drawn again.
  let running = false

  function fail(operation: string, failure: unknown, sentence = authErrorMessage(failure)): void {
    console.warn(`[auth] ${operation} failed: ${describeAuthError(failure)}`)
    if (!isExpectedError(failure)) {
      captureException(failure, 'auth.flow', { tags: { op: operation.replace(/\W+/g, '_') } })
    }
    change({ error: sentence, errorField: authErrorField(failure) })
  }

  async function step(operation: string, action: () => Promise<unknown>): Promise<boolean> {
    try {
      await action()
      return true
    } catch (failure) {
      fail(operation, failure)
      return false
    }
  }

  async function run(operation: string, action: () => Promise<unknown>): Promise<void> {
    if (running) return
    running = true
    change({ busy: true, ...QUIET })
    await step(operation, action)
    running = false
    change({ busy: false })
  }

  return {
    state,
    actions: {
      /** One whole action of the user; any other is ignored until it has ended. */
      run,
      /** A part of an action that may fail without ending it. */
      step,
      fail,
      unsupported: (operation: string, detail: string) =>
        fail(operation, new OrvoAuthError(detail), UNSUPPORTED_STEP_MESSAGE),
      setError: (error: string | null) => change({ error }),
      setNotice: (notice: string | null) => change({ notice }),
      clearMessages: () => change(QUIET),
    },
  }
}

export type AuthFlow = AuthFlowState & ReturnType<typeof createAuthFlow>['actions']

export function useAuthFlow(): AuthFlow {
  const [{ state, actions }] = useState(createAuthFlow)
  return { ...useSyncExternalStore(state.subscribe, state.get, state.get), ...actions }
}

type ActivatedSession = { currentTask?: { key: string } | null } | null

/** For the service to call with the session it activated: tells when that one still wants something. */
export const sessionActivationHandler =
  (onTask: (taskKey: string) => void) =>
  ({ session }: { session?: ActivatedSession }): void => {
    const task = session?.currentTask?.key
    if (task) onTask(task)
  }
