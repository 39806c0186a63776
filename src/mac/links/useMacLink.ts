import { useRouter } from 'expo-router'
import { useEffect, useRef, useState } from 'react'

import { useSession } from '@/foundations/account/session'
import type { MacLinkRequest } from '@/foundations/api/accountRecords'
import { useApi } from '@/foundations/api/backendContext'
import { describeError } from '@/foundations/errors/errorTexts'

import { normalizeUserCode } from './userCode'

export type Decision = 'approve' | 'deny'

/** What became of a code that can be one. */
type Inspected =
  | { kind: 'checking' | 'not_found' | 'denied' | 'too_late' }
  | {
      kind: 'ask'
      request: MacLinkRequest
      /** In milliseconds; the request's age is told as it was then. */
      seenAt: number
      busy: Decision | null
      error: unknown
    }
  | { kind: 'approved'; userCode: string; busy: boolean; error: unknown }
  | { kind: 'failed'; error: unknown }

export type LinkPhase = { kind: 'enter'; invalid: boolean } | Inspected

/** One device-link code on its way to a linked Mac. `routed` is the code of the page's address. */
export function useMacLink(routed: string | undefined) {
  const api = useApi()
  const router = useRouter()
  const { isSignedIn, userId } = useSession()
  const [code, setCode] = useState(() => readCode(routed))
  const [isInvalid, setInvalid] = useState(routed !== undefined && code === null)
  const [inspected, setInspected] = useState<Inspected>({ kind: 'checking' })
  const [tries, setTries] = useState(0)

  // Another link was opened while this page is on screen.
  const [lastRouted, setLastRouted] = useState(routed)
  if (routed !== lastRouted) {
    setLastRouted(routed)
    const next = readCode(routed)
    if (next !== code) setCode(next)
    setInvalid(routed !== undefined && next === null)
  }

  // Each account, code and try is looked up once: a decided code would otherwise come back as unknown.
  const current = useRef('')
  useEffect(() => {
    const key = `${userId ?? ''}:${code ?? ''}:${tries}`
    if (!isSignedIn || code === null || key === current.current) return
    current.current = key
    const isCurrent = () => current.current === key
    setInspected({ kind: 'checking' })
    api.inspectMacLink(code).then(
      (reply) => {
        if (!isCurrent()) return
        setInspected(
          reply.status === 'found'
            ? { kind: 'ask', request: reply.request, seenAt: Date.now(), busy: null, error: null }
            : { kind: 'not_found' },
        )
      },
      (error: unknown) => {
        if (!isCurrent()) return
        console.warn(`[macs] could not check the code: ${describeError(error)}`)
        setInspected({ kind: 'failed', error })
      },
    )
  }, [api, isSignedIn, userId, code, tries])

  /** Shows what `step` leads to, unless another code has taken the page meanwhile. */
  async function move(step: () => Promise<Inspected>) {
    const key = current.current
    const next = await step()
    if (current.current === key) setInspected(next)
  }

  function decide(decision: Decision) {
    if (inspected.kind !== 'ask' || inspected.busy) return
    const { userCode } = inspected.request
    setInspected({ ...inspected, busy: decision, error: null })
    void move(async () => {
      try {
        const { status } = await (decision === 'approve'
          ? api.approveMacLink(userCode)
          : api.denyMacLink(userCode))
        return status === 'approved'
          ? { kind: 'approved', userCode, busy: false, error: null }
          : { kind: status }
      } catch (error) {
        console.warn(`[macs] could not ${decision} the link: ${describeError(error)}`)
        return { ...inspected, busy: null, error }
      }
    })
  }

  function withdraw() {
    if (inspected.kind !== 'approved' || inspected.busy) return
    setInspected({ ...inspected, busy: true, error: null })
    void move(async () => {
      try {
        const { status } = await api.denyMacLink(inspected.userCode)
        return { kind: status === 'denied' ? 'denied' : 'too_late' }
      } catch (error) {
        console.warn(`[macs] could not withdraw the approval: ${describeError(error)}`)
        return { ...inspected, busy: false, error }
      }
    })
  }

  const phase: LinkPhase =
    isInvalid || code === null ? { kind: 'enter', invalid: isInvalid } : inspected
  return {
    phase,
    code,
    submit(typed: string) {
      const next = normalizeUserCode(typed)
      setInvalid(next === null)
      if (next === null) return
      setCode(next)
      router.setParams({ code: next })
    },
    decide,
    withdraw,
    tryAgain: () => setTries((count) => count + 1),
  }
}

const readCode = (text: string | undefined) => (text === undefined ? null : normalizeUserCode(text))
