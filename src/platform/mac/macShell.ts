import type { MacShellBridge, SampleMacShell } from './macShell.types'

/** A phone never runs in the window of the Mac companion. */
export const macShellBridge = (): MacShellBridge | null => null
export const isMacShell = (): boolean => false

/** The sample Mac window that the address asks for, if any. */
export const mockMacScenario = (): string | null => null
export const showSampleMacShell = (_shell: SampleMacShell): void => {}
