import { shareText } from './share'

/** The system's own share sheet, for any text. Ask `hasShareSheet` first: many browsers have none. */
export const NativeShare = {
  share: ({ message, title }: { message: string; title?: string }) => shareText(message, title),
}
