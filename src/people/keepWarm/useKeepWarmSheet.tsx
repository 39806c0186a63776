import { type ReactNode, useState } from 'react'

import { useLayer } from '@/ui/hosts/leavingLayer'

import { type KeepWarmPerson, KeepWarmSheet } from './KeepWarmSheet'
import { isFreshNote, useKeepWarmNotes } from './useKeepWarmNotes'

export type OpenKeepWarm = (person: KeepWarmPerson) => void

/** A sheet with notes of its own. `stillListed` tells whose note to keep when it closes. */
export function useKeepWarmSheet({
  stillListed,
}: { stillListed?: (personId: string) => boolean } = {}): {
  open: OpenKeepWarm
  element: ReactNode
} {
  const notes = useKeepWarmNotes()
  const [person, setPerson] = useState<KeepWarmPerson | null>(null)
  const { request: shown, visible, onGone } = useLayer(person)

  function open({ id, displayName }: KeepWarmPerson) {
    setPerson({ id, displayName })
    if (!isFreshNote(notes.stateOf(id), Date.now())) void notes.write(id)
  }

  function close({ id }: KeepWarmPerson) {
    const { kind } = notes.stateOf(id)
    if (stillListed && !stillListed(id)) notes.forget(id)
    else if (kind !== 'draft' && kind !== 'writing') notes.reset(id)
    setPerson(null)
  }

  return {
    open,
    element: shown ? (
      <KeepWarmSheet
        person={shown}
        notes={notes}
        visible={visible}
        onGone={onGone}
        onClose={() => close(shown)}
      />
    ) : null,
  }
}
