/** On phones nothing leads away from a page beneath its open sheet. */
export const useCloseWithPage = (_close: () => void): void => {}
