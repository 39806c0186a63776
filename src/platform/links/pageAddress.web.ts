// Taken once while the script loads: the router rewrites the address soon after.
const parameters = new URLSearchParams(typeof window === 'undefined' ? '' : window.location.search)

/** A switch from the address this page was opened with. */
export const pageParameter = (name: string): string | null => parameters.get(name)
