/** The navigation actions that mean going back. */
export const BACK_ACTIONS: ReadonlySet<string> = new Set(['GO_BACK', 'POP'])

export const isBackAction = (type: string): boolean => BACK_ACTIONS.has(type)

export const stayOnPage = (_type: string): void => {}
