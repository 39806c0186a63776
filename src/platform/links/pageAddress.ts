/** A phone build has no page address, so no switch is ever set there. */
export const pageParameter = (_name: string): string | null => null
