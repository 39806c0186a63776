export * from './pages'

/** A phone has every page from the start. */
export const useLaterPages = () => {}
