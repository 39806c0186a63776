/**
 * The screens that routes place, each under its own name. A phone has them all from the start; a browser
 * fetches them after the first page.
 */
export * from './pages'

export const useLaterPages = () => {}
