import { useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'

import { keepShellState, readShellState } from './keptShellState'
import type { ShellState } from './shellState.types'

export const SHELL_DEFAULTS: ShellState = { navExpanded: false, listCollapsed: null }

const store = createStore(readShellState(SHELL_DEFAULTS))

export function setShellState(patch: Partial<ShellState>): void {
  const next = { ...store.get(), ...patch }
  keepShellState(next)
  store.set(next)
}

export const useShellState = (): ShellState =>
  useSyncExternalStore(store.subscribe, store.get, store.get)
