import { useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { notSent } from '@/foundations/errors/notSent'
import { logFailure } from '@/foundations/reporting/logFailure'

import { useIsOffline } from './connection'

export type MutationState =
  | { status: 'idle' | 'running' | 'success'; error: null }
  /** `error` is what the write threw: an `OrvoApiError` for everything the backend refused. */
  | { status: 'error'; error: unknown }

export type ApiMutation<Input, Output> = {
  state: MutationState
  /** Never rejects. Gives nothing when the write failed or was not sent. */
  mutate: (input: Input) => Promise<Output | undefined>
  reset: () => void
}

/**
 * One write of a screen. `mutate` gives nothing after a failure, and also after the success of a write
 * without a reply: whoever must know lets `run` return something.
 */
export function useApiMutation<Input = void, Output = unknown>(
  label: string,
  run: (api: OrvoApi, input: Input) => Promise<Output>,
): ApiMutation<Input, Output> {
  const api = useApi()
  const offline = useIsOffline()
  const [state, setState] = useState<MutationState>({ status: 'idle', error: null })
  // A `mutate` that was handed on earlier still sends what the screen means now.
  const latest = useRef({ run, offline })
  useEffect(() => {
    latest.current = { run, offline }
  })

  async function mutate(input: Input): Promise<Output | undefined> {
    if (latest.current.offline) {
      setState({ status: 'error', error: notSent(label) })
      return undefined
    }
    setState({ status: 'running', error: null })
    try {
      const output = await latest.current.run(api, input)
      setState({ status: 'success', error: null })
      return output
    } catch (error) {
      logFailure(`[api] ${label} failed`, error, 'api.mutation', {
        tags: { op: label.replace(/[^A-Za-z0-9_]+/g, '_') },
      })
      setState({ status: 'error', error })
      return undefined
    }
  }

  return { state, mutate, reset: () => setState({ status: 'idle', error: null }) }
}
