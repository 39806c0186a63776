import type { MacShellBridge, SampleMacShell } from './macShell.types'

declare global {
  interface Window {
    webkit?: { messageHandlers?: { orvoShell?: MacShellBridge } }
  }
}

let sample: SampleMacShell | null = null

export const macShellBridge = (): MacShellBridge | null =>
  sample?.bridge ?? window.webkit?.messageHandlers?.orvoShell ?? null
/** Whether this page runs in the window of the Mac companion. */
export const isMacShell = (): boolean => macShellBridge() !== null

/** The sample Mac window that the address asks for, if any. */
export const mockMacScenario = (): string | null => sample?.scenario ?? null
/** Call it before the first page is drawn. */
export const showSampleMacShell = (shell: SampleMacShell): void => void (sample = shell)
