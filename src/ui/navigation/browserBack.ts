/** Phones tell of going back through navigation alone. */
export const holdBrowserBack =
  (_path: string, _onBack: (goOn: () => void) => void): (() => void) =>
  () => {}

/** Only a browser's tab can be closed or loaded again under the app. */
export const askBeforePageCloses = (): (() => void) => () => {}
