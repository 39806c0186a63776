import type { ShellState } from './shellState.types'

const NAV_KEY = 'orvo.shell.nav'
const LIST_KEY = 'orvo.shell.list'

// A browser may refuse its storage; the layout then simply starts afresh.
function attempt<T>(work: () => T, otherwise: T): T {
  try {
    return work()
  } catch {
    return otherwise
  }
}

export const readShellState = (defaults: ShellState): ShellState =>
  attempt(() => {
    const nav = localStorage.getItem(NAV_KEY)
    const list = localStorage.getItem(LIST_KEY)
    return {
      navExpanded: nav === null ? defaults.navExpanded : nav === '1',
      listCollapsed: list === '1' ? true : list === 'shown' ? false : defaults.listCollapsed,
    }
  }, defaults)

export const keepShellState = ({ navExpanded, listCollapsed }: ShellState): void =>
  attempt(() => {
    localStorage.setItem(NAV_KEY, navExpanded ? '1' : '0')
    if (listCollapsed === null) localStorage.removeItem(LIST_KEY)
    else localStorage.setItem(LIST_KEY, listCollapsed ? '1' : 'shown')
  }, undefined)
