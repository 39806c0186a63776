/** Where this page was opened from, if the code runs in a page. */
export const pageOrigin = (): string | null =>
  typeof window === 'undefined' ? null : window.location.origin

/** Outlives a reload of the page, and ends with its tab. */
export const pageSession = (): Pick<Storage, 'getItem' | 'setItem'> | null =>
  typeof window === 'undefined' ? null : window.sessionStorage
