import { AppText } from '../text/AppText'

/** What stands under an input: what is wrong with it, or else the help for it. */
export function InputMessage({ error, hint }: { error?: string; hint?: string }) {
  const message = error || hint
  if (!message) return null
  return (
    <AppText
      variant="small"
      tone={error ? 'bad' : 'muted'}
      accessibilityLiveRegion={error ? 'polite' : undefined}
    >
      {message}
    </AppText>
  )
}
