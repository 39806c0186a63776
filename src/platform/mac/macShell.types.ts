/** What the Mac companion puts into the page that it shows in its window. */
export type MacShellBridge = { postMessage: (message: unknown) => Promise<unknown> }

/** A Mac companion played by the app itself, for sample data in a plain browser. */
export type SampleMacShell = { bridge: MacShellBridge; scenario: string }
