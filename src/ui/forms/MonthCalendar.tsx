import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { shortDate } from '@/foundations/time/calendarDates'
import { monthGrid, monthTitle } from '@/foundations/time/monthGrid'

import { PressArea } from '../controls/PressArea'
import { AppText } from '../text/AppText'
import { hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

const WEEKDAYS = ['M', 'T', 'W', 'T', 'F', 'S', 'S']

/** All dates are calendar dates, "YYYY-MM-DD"; as texts they sort by date. */
export type MonthCalendarProps = {
  today: string
  selected: string | null
  /** A date of the month to open at; otherwise that of `selected`, or today's. */
  initial?: string
  first: string
  last: string
  /** No day can be chosen, but the months can still be turned. */
  locked?: boolean
  onSelect: (date: string) => void
}

/** One month to pick a date from. Whoever places it keeps the choice. */
export function MonthCalendar({
  today,
  selected,
  initial,
  first,
  last,
  locked = false,
  onSelect,
}: MonthCalendarProps) {
  const { colors } = useTheme()
  const [shown, setShown] = useState(() => monthIndexOf(initial ?? selected ?? today))
  const [year, month] = [Math.floor(shown / 12), (shown % 12) + 1]
  return (
    <View style={[styles.calendar, { borderColor: colors.line, backgroundColor: colors.surface }]}>
      <View style={styles.header}>
        <MonthStep
          label="Previous month"
          glyph="‹"
          disabled={shown <= monthIndexOf(first)}
          onPress={() => setShown(shown - 1)}
        />
        <AppText variant="bodyStrong" accessibilityRole="header" accessibilityLiveRegion="polite">
          {monthTitle(year, month)}
        </AppText>
        <MonthStep
          label="Next month"
          glyph="›"
          disabled={shown >= monthIndexOf(last)}
          onPress={() => setShown(shown + 1)}
        />
      </View>
      <View style={styles.grid}>
        {WEEKDAYS.map((letter, index) => (
          <AppText key={index} variant="caption" tone="muted" align="center" style={styles.cell}>
            {letter}
          </AppText>
        ))}
      </View>
      <View style={[styles.grid, styles.weeks]}>
        {monthGrid(year, month).map((date, index) =>
          date ? (
            <Day
              key={date}
              date={date}
              today={today}
              selected={date === selected}
              disabled={locked || date < first || date > last}
              onSelect={onSelect}
            />
          ) : (
            <View key={index} style={styles.cell} />
          ),
        )}
      </View>
    </View>
  )
}

/** Months counted through, so that a step crosses the turn of the year by itself. */
const monthIndexOf = (date: string): number =>
  Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7)) - 1

type MonthStepProps = { label: string; glyph: string; disabled: boolean; onPress: () => void }

function MonthStep({ label, glyph, disabled, onPress }: MonthStepProps) {
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.step, { opacity: disabled ? 0.3 : pressed ? 0.6 : 1 }]}
    >
      <AppText variant="title" tone="orvo">
        {glyph}
      </AppText>
    </PressArea>
  )
}

type DayProps = Pick<MonthCalendarProps, 'today' | 'onSelect'> & {
  date: string
  selected: boolean
  disabled: boolean
}

function Day({ date, today, selected, disabled, onSelect }: DayProps) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={shortDate(date, today)}
      accessibilityState={{ selected, disabled }}
      disabled={disabled}
      onPress={() => onSelect(date)}
      style={({ pressed, hovered }) => [
        styles.cell,
        styles.day,
        selected
          ? { backgroundColor: colors.orvo }
          : (pressed || hovered) && !disabled && { backgroundColor: colors.hover },
      ]}
    >
      <AppText variant="small" tone={selected ? 'onOrvo' : disabled ? 'muted' : 'ink'}>
        {Number(date.slice(8))}
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  calendar: { borderWidth: 1, borderRadius: radius.lg, padding: spacing.sm, gap: spacing.xs },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  step: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  // Room for the longest month, so that the arrows stay under the finger.
  weeks: { minHeight: 6 * hitSize, alignContent: 'flex-start' },
  cell: { width: `${100 / 7}%` },
  day: {
    minHeight: hitSize,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
})
