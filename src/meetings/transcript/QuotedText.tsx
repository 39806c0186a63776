import { AppText } from '@/ui/text/AppText'

import { splitAroundQuote } from './transcriptModel'

/** A line with the words that somebody was sent here for standing out. */
export function QuotedText({ text, quote }: { text: string; quote: string | null }) {
  const split = splitAroundQuote(text, quote)
  if (!split) return <AppText>{text}</AppText>
  return (
    <AppText>
      {split.before}
      <AppText variant="bodyStrong">{split.match}</AppText>
      {split.after}
    </AppText>
  )
}
