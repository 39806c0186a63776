/** Phones tell of going back through navigation alone. */
export const holdBrowserBack =
  (_path: string, _onBack: () => void): (() => void) =>
  () => {}
