import { AppText } from '@/ui/text/AppText'

/** What the form has to say: what went wrong, or else what went well. */
export function AuthMessages({ error, notice }: { error?: string | null; notice?: string | null }) {
  if (error) {
    return (
      <AppText
        variant="small"
        tone="bad"
        accessibilityRole="alert"
        accessibilityLiveRegion="polite"
      >
        {error}
      </AppText>
    )
  }
  if (!notice) return null
  return (
    <AppText variant="small" tone="ok" accessibilityLiveRegion="polite">
      {notice}
    </AppText>
  )
}
