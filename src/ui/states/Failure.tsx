import { AppText } from '../text/AppText'
import { Note } from './Note'

type FailureProps = { children: string }

/** Says under a control or section that it failed, and marks the place. */
export const FailureNote = ({ children }: FailureProps) => (
  <Note tone="bad" icon="exclamationmark.triangle.fill">
    {children}
  </Note>
)

/** The same among other text, where a sign would be too loud. */
export const FailureLine = ({ children }: FailureProps) => (
  <AppText variant="small" tone="bad" accessibilityRole="alert">
    {children}
  </AppText>
)
