import { createContext, type ReactNode, useContext, useState } from 'react'

import type { Person } from '@/foundations/api/meetingRecords'
import type { NewPerson } from '@/foundations/api/operations'

/** Details that a scanned code brings into the add-person form. */
export type PersonPrefill = Partial<Record<keyof NewPerson, string>>

export type AddPersonFlow = ReturnType<typeof createAddPersonFlow>

type Receiver<Value> = (value: Value) => void

/** Takes a new person back to whoever sent the user to the form, and scanned details into it. */
export function createAddPersonFlow() {
  let caller: Receiver<Person> | null = null
  let form: Receiver<PersonPrefill> | null = null
  return {
    /** Call before opening the form. Without a caller the form ends on the new person's page. */
    begin(onCreated?: Receiver<Person>) {
      caller = onCreated ?? null
    },
    /** Nobody waits for a person any more. Gives the way to take that back. */
    cancel(): () => void {
      const dropped = caller
      caller = null
      return () => {
        caller ??= dropped
      }
    },
    /** Whether somebody was waiting for the person. */
    finish(person: Person): boolean {
      const waiting = caller
      caller = null
      waiting?.(person)
      return waiting !== null
    },
    /** The form listens while it shows; gives the function that ends it. */
    receivePrefill(receiver: Receiver<PersonPrefill>): () => void {
      form = receiver
      return () => {
        if (form === receiver) form = null
      }
    },
    /** Whether a form took the details. */
    setPrefill(prefill: PersonPrefill): boolean {
      form?.(prefill)
      return form !== null
    },
  }
}

const FlowContext = createContext<AddPersonFlow | null>(null)

export function AddPersonFlowProvider({ children }: { children: ReactNode }) {
  const [flow] = useState(createAddPersonFlow)
  return <FlowContext value={flow}>{children}</FlowContext>
}

/** Null where nobody can be added. */
export const useAddPersonFlowIfAny = (): AddPersonFlow | null => useContext(FlowContext)

export function useAddPersonFlow(): AddPersonFlow {
  const flow = useAddPersonFlowIfAny()
  if (!flow) throw new Error('Add-person screens need AddPersonFlowProvider')
  return flow
}
