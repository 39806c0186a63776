import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react'

import { type RecordReference, sameRecord } from '../records'
import { useSplitPane } from './splitPane'

/** Which link opened the record in the pane, so that the list can mark it and give the focus back. */
export type PaneOpener = { link: string; row: string | null; record: RecordReference }

type OpenerStore = { opener: PaneOpener | null; setOpener: (opener: PaneOpener | null) => void }

const OpenerContext = createContext<OpenerStore>({ opener: null, setOpener: () => {} })
const RowContext = createContext<string | null>(null)

export function PaneOpenerProvider({ children }: { children: ReactNode }) {
  const [opener, setOpener] = useState<PaneOpener | null>(null)
  const { opened, active } = useSplitPane()
  const before = useRef(opened)

  useEffect(() => {
    const previous = before.current
    before.current = opened
    if (previous === opened || sameRecord(previous, opened)) return
    setOpener((current) => (current && sameRecord(current.record, opened) ? current : null))
  }, [opened, active])

  return <OpenerContext.Provider value={{ opener, setOpener }}>{children}</OpenerContext.Provider>
}

export function OpenerRow({ id, children }: { id: string; children: ReactNode }) {
  return <RowContext.Provider value={id}>{children}</RowContext.Provider>
}

export function useOpenerRow(): { id: string; openedFromInside: boolean } {
  const id = useId()
  const { opener } = useContext(OpenerContext)
  const { record } = useSplitPane()
  return { id, openedFromInside: opener?.row === id && sameRecord(opener.record, record) }
}

export function usePaneOpener(record: RecordReference): { current: boolean; mark: () => void } {
  const link = useId()
  const row = useContext(RowContext)
  const { opener, setOpener } = useContext(OpenerContext)
  const pane = useSplitPane()
  return {
    current: opener?.link === link && sameRecord(opener.record, pane.record),
    mark: () => setOpener({ link, row, record }),
  }
}
