/** A phone has no browser page to set up. */
export const BrowserSetup = () => null
