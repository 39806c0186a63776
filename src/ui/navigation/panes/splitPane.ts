import { createContext, useContext, useEffect, useEffectEvent } from 'react'

import { setShellState } from '../../layout/shellState'
import { recordKey, type RecordReference, sameRecord } from '../records'

export type PaneValue = {
  /** The window is split. */
  active: boolean
  /** The split view draws the list, so the list's own address only stands for the empty pane beside it. */
  ownsList: boolean
  record: RecordReference | null
  /** What the stack shows, split or not. */
  opened: RecordReference | null
  close: () => void
  closeDeleted: (record: RecordReference) => void
  /** Lets the pane take a record picked in the list; false when it did not. */
  openFromList: (record: RecordReference) => boolean
  listCollapsed: boolean
  showList: () => void
}

export type PaneSide = 'list' | 'detail' | null

const NO_PANE: PaneValue = {
  active: false,
  ownsList: false,
  record: null,
  opened: null,
  close: () => {},
  closeDeleted: () => {},
  openFromList: () => false,
  listCollapsed: false,
  showList: () => {},
}

export const PaneContext = createContext<PaneValue>(NO_PANE)
export const PaneSideContext = createContext<PaneSide>(null)

export function useSplitPane(): PaneValue & { side: PaneSide } {
  const pane = useContext(PaneContext)
  const side = useContext(PaneSideContext)
  return { ...pane, side }
}

export const useIsOpenInPane = (record: RecordReference): boolean =>
  sameRecord(useContext(PaneContext).record, record)

export function useOpenedRecordKey(): string | null {
  const { opened } = useContext(PaneContext)
  return opened && recordKey(opened)
}

/** For a list: in a narrow window a record takes its place, while the router still counts it as in front. */
export function useWhenCovered(covered: () => void): void {
  const { side, active } = useSplitPane()
  const opened = useOpenedRecordKey()
  const recordOpened = useEffectEvent(() => {
    if (side === 'list' && !active) covered()
  })
  useEffect(() => {
    if (opened) recordOpened()
  }, [opened])
}

/** A choice that agrees with the automatic rule is not kept, so that the rule goes on by itself. */
export function toggleListCollapsed(collapsed: boolean, auto = false): void {
  setShellState({ listCollapsed: collapsed === auto ? null : collapsed })
}

/** Whether a list shows, be it beside a record or in a window of its own. */
export function useIsListOnScreen(): boolean {
  const { side, active, listCollapsed, opened } = useSplitPane()
  if (side !== 'list') return true
  return active ? !listCollapsed : opened === null
}
