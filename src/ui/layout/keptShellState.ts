import type { ShellState } from './shellState.types'

/** A phone has neither a sidebar nor panes to remember. */
export const readShellState = (defaults: ShellState): ShellState => defaults
export const keepShellState = (_state: ShellState): void => {}
