import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'
import { AppText } from '@/ui/text/AppText'

import { CentredPage } from './CentredPage'

/** A build without the settings it needs goes no further than this. */
export function ConfigErrorView({ error }: { error: unknown }) {
  return (
    <CentredPage role="alert">
      <AppText variant="heading" accessibilityRole="header" align="center">
        This build is not set up
      </AppText>
      <AppText tone="muted" align="center">
        {userMessageFor(error)}
      </AppText>
      <AppText variant="caption" tone="muted" align="center" selectable>
        {describeError(error)}
      </AppText>
    </CentredPage>
  )
}
