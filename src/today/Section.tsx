import type { ReactNode } from 'react'
import { View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { TODAY_INSET } from './TodayPage'

export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={{ gap: spacing.xxs }}>
    <AppText
      variant="label"
      tone="muted"
      accessibilityRole="header"
      style={{ paddingHorizontal: TODAY_INSET }}
    >
      {title}
    </AppText>
    {children}
  </View>
)

/** What is said about a whole section, in line with its rows. */
export const SectionNote = ({ children }: { children: ReactNode }) => (
  <View style={{ paddingHorizontal: TODAY_INSET - spacing.xs }}>{children}</View>
)
