const takes = new Set<string>()

/** From the first second of a take until it is saved or thrown away, nothing else may touch its file. */
export const markTakeActive = (takeUri: string): void => void takes.add(takeUri)
export const markTakeSettled = (takeUri: string): void => void takes.delete(takeUri)

export const activeTakes = (): Set<string> => new Set(takes)
