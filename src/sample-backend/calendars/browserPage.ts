/** A phone build runs in no page. */
export const pageOrigin = (): string | null => null
export const pageSession = (): Pick<Storage, 'getItem' | 'setItem'> | null => null
