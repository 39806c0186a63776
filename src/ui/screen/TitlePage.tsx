import type { ReactNode } from 'react'

import { AppText } from '../text/AppText'
import { Screen } from './Screen'

/** A page that so far has little more than its name. */
export function TitlePage({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <Screen>
      <AppText variant="title" accessibilityRole="header">
        {title}
      </AppText>
      {children}
    </Screen>
  )
}
