import { type ReactNode, useState } from 'react'

import type { Fact } from '@/foundations/api/meetingRecords'
import { PersonSheet } from '@/people/picker/PersonSheet'
import { onceLayerIsGone, useLayer } from '@/ui/hosts/leavingLayer'
import { FailureNote } from '@/ui/states/Failure'

import { couldNotSave, FactSheet } from './FactSheet'
import type { FactMention } from './factWording'
import type { FactActions } from './useFactActions'

export type FactSheetOptions = {
  actions: FactActions
  zone: string
  now: Date
  /** Without it the sheet offers no way into the transcript. */
  onOpenTranscript?: (fact: Fact) => void
}

export type FactSheetHandle = {
  open: (factId: string) => void
  /** Asks which of the user's people a mentioned name is. */
  link: (fact: Fact, mention: FactMention) => void
  /** The open sheet or picker, or why the last change failed. It stands at the end of the list. */
  element: ReactNode
}

type Opened =
  { kind: 'fact'; factId: string } | { kind: 'mention'; factId: string; mention: FactMention }

/** Shows where a fact of this list came from, and lets people set it right. */
export function useFactSheet(facts: readonly Fact[], options: FactSheetOptions): FactSheetHandle {
  const { actions, onOpenTranscript, zone, now } = options
  const [opened, setOpened] = useState<Opened | null>(null)
  // A fact that leaves the list for a moment takes its sheet along, and brings it back.
  const listed = opened?.kind === 'fact' && facts.some(({ id }) => id === opened.factId)
  const layer = useLayer(listed ? opened.factId : null)
  const fact = facts.find(({ id }) => id === layer.request)
  const close = () => setOpened(null)
  const link = ({ id: factId }: Fact, mention: FactMention) =>
    setOpened({ kind: 'mention', factId, mention })

  return {
    open(factId) {
      actions.reset()
      setOpened({ kind: 'fact', factId })
    },
    link,
    element:
      opened?.kind === 'mention' ? (
        <PersonSheet
          visible
          title={`Who is ${opened.mention.name}?`}
          selectedId={null}
          allowNone={false}
          onClose={close}
          onChoose={(person) => {
            close()
            if (!person) return
            const { factId, mention } = opened
            void actions.run({ kind: 'link', factId, side: mention.side, personId: person.id })
          }}
        />
      ) : fact ? (
        <FactSheet
          // Another fact starts with nothing typed.
          key={fact.id}
          fact={fact}
          actions={actions}
          zone={zone}
          now={now}
          visible={layer.visible}
          onGone={layer.onGone}
          onClose={close}
          onLink={(mention) => {
            close()
            onceLayerIsGone(() => link(fact, mention))
          }}
          onOpenTranscript={
            onOpenTranscript &&
            (() => {
              close()
              onOpenTranscript(fact)
            })
          }
        />
      ) : actions.state.status === 'error' ? (
        <FailureNote>{couldNotSave(actions.state.error)}</FailureNote>
      ) : null,
  }
}
