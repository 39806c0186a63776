import { createContext, type ReactNode, use } from 'react'

import { type OpenKeepWarm, useKeepWarmSheet } from './useKeepWarmSheet'

const OpenerContext = createContext<OpenKeepWarm | null>(null)

export type KeepWarmHostProps = {
  children: ReactNode
  /** The people of the list that have gone quiet; the notes to others go when the sheet closes. */
  quietIds: readonly string[]
}

/**
 * Shows the notes of a whole list or page. It stands around the list, not in a row: the row goes as
 * soon as its person has been written to, and the sheet must stay.
 */
export function KeepWarmHost({ children, quietIds }: KeepWarmHostProps) {
  const { open, element } = useKeepWarmSheet({ stillListed: (id) => quietIds.includes(id) })
  return (
    <OpenerContext value={open}>
      {children}
      {element}
    </OpenerContext>
  )
}

/** Opens the sheet of the nearest host; null where there is none. */
export const useKeepWarmOpener = (): OpenKeepWarm | null => use(OpenerContext)
