export type ShareOutcome = 'shared' | 'dismissed' | 'copied' | 'unavailable'
export type ShareText = (text: string) => Promise<ShareOutcome>
