export type ShareOutcome = 'shared' | 'dismissed'
/**
 * Hands a text to the system's share sheet. The title heads the message where the receiving app has
 * room for one, such as the subject of an e-mail. Rejects when the sheet did not open. On the web call
 * it in the press itself.
 */
export type ShareText = (text: string, title?: string) => Promise<ShareOutcome>
/** Phones always have a share sheet, many desktop browsers none: offer copying there. */
export type HasShareSheet = () => boolean
