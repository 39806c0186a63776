import { useRef, useState } from 'react'

import type { FactChanges, FactMentionSide } from '@/foundations/api/operations'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { type MutationState, useApiMutation } from '@/foundations/queries/useApiMutation'

/** One change to facts. */
export type FactCommand =
  | { kind: 'update'; factId: string; patch: FactChanges }
  | { kind: 'remove'; factId: string }
  /** Says which of the user's people a mentioned name is. */
  | { kind: 'link'; factId: string; side: FactMentionSide; personId: string }
  /** Makes a person of a mentioned name. */
  | { kind: 'add'; factId: string; side: FactMentionSide; name: string }
  | { kind: 'confirmAll'; meetingId: string }

export type FactActions = {
  /** True once the change is made; never rejects. */
  run: (command: FactCommand) => Promise<boolean>
  /** The targets of all changes under way: ids of facts, and `meetingTarget` for a whole meeting. */
  busy: ReadonlySet<string>
  /** How the last change went. */
  state: MutationState
  reset: () => void
}

export const meetingTarget = (meetingId: string): string => `meeting:${meetingId}`

export const commandTarget = (command: FactCommand): string =>
  command.kind === 'confirmAll' ? meetingTarget(command.meetingId) : command.factId

/** The one way in which screens change facts. A list and its sheet share one. */
export function useFactActions(): FactActions {
  const [busy, setBusy] = useState<ReadonlySet<string>>(new Set())
  const running = useRef(new Set<string>())
  // People made for a name whose link then failed: the next try links them and makes no double.
  const created = useRef(new Map<string, string>())

  const { state, mutate, reset } = useApiMutation('fact', async (api, command: FactCommand) => {
    await carryOut(api, command, created.current)
    return true
  })

  async function run(command: FactCommand): Promise<boolean> {
    const target = commandTarget(command)
    if (running.current.has(target)) return false
    running.current.add(target)
    setBusy(new Set(running.current))
    const done = await mutate(command)
    running.current.delete(target)
    setBusy(new Set(running.current))
    return done === true
  }

  return { run, busy, state, reset }
}

async function carryOut(api: OrvoApi, command: FactCommand, created: Map<string, string>) {
  switch (command.kind) {
    case 'update':
      return api.updateFact(command.factId, command.patch)
    case 'remove':
      return api.removeFact(command.factId)
    case 'link':
      return api.linkFactMention(command.factId, command.side, command.personId)
    case 'confirmAll':
      return api.confirmAllFacts(command.meetingId)
    case 'add': {
      const { factId, side, name } = command
      const key = `${factId}:${side}`
      const personId = created.get(key) ?? (await api.createPerson({ displayName: name })).id
      created.set(key, personId)
      await api.linkFactMention(factId, side, personId)
      created.delete(key)
    }
  }
}
