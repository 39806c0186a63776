import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Brief } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { FoldIcon } from '@/ui/text/FoldIcon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { BriefDetails } from './BriefDetails'
import { BRIEF_HEADING, briefHasContent, briefOneLine } from './briefWording'

export type TodayBriefProps = {
  personId: string
  personName: string
  brief: Brief | null
  zone: string
  now: Date
}

/** One line about a person that unfolds into the whole brief. */
export function TodayBrief({ brief, ...about }: TodayBriefProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const [isOpen, setOpen] = useState(false)
  if (!briefHasContent(brief)) return null
  const line = briefOneLine(brief, calendarDateInZone(about.now, about.zone), about.personName)
  return (
    <View>
      <PressArea
        accessibilityRole="button"
        accessibilityLabel={`Brief for ${about.personName}: ${line}`}
        accessibilityHint={isOpen ? 'Hides the brief' : 'Shows the brief'}
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={({ pressed, hovered }) => [
          styles.toggle,
          !compact && { minHeight: hitSize },
          (pressed || hovered) && { backgroundColor: colors.hover },
        ]}
      >
        <AppText variant="small" tone="muted">
          {BRIEF_HEADING}
        </AppText>
        <AppText
          variant="small"
          tone="inkSoft"
          numberOfLines={isOpen ? undefined : 1}
          style={styles.line}
        >
          {line}
        </AppText>
        <FoldIcon isOpen={isOpen} size={14} />
      </PressArea>
      {isOpen ? (
        <BriefDetails
          brief={brief}
          skipSummary={Boolean(brief.lastMeeting?.summary?.trim())}
          {...about}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radius.sm,
  },
  line: { flex: 1, minWidth: 0 },
})
