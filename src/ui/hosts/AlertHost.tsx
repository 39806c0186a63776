/** Phones show alerts of their own. */
export const AlertHost = (): React.ReactNode => null
