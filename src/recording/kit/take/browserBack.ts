/** Phones tell of going back through navigation alone. */
export const holdBrowserBack =
  (_onBack: () => void): (() => void) =>
  () => {}
