/** Whether this page runs in the window of the Mac companion. A phone never does. */
export const isMacShell = (): boolean => false

export type MockMacScenario = string

/** The sample Mac window that the address asks for, if any. */
export const mockMacScenario = (): MockMacScenario | null => null
