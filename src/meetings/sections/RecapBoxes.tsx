import { StyleSheet, View } from 'react-native'

import { spacing } from '@/ui/theme/tokens'

import { RecapActions, type RecapActionsProps } from './RecapActions'
import { RecapReading, type RecapReadingProps } from './RecapReading'

export type RecapBoxesProps = RecapReadingProps &
  RecapActionsProps & {
    /** What there is to read, what there is to do, or one after the other. */
    part?: 'reading' | 'actions' | 'all'
  }

/** The recap of a conversation. */
export function RecapBoxes({ part = 'all', summaryTools, ...actions }: RecapBoxesProps) {
  const reading = <RecapReading content={actions.content} summaryTools={summaryTools} />
  if (part === 'reading') return reading
  if (part === 'actions') return <RecapActions {...actions} />
  return (
    <View style={styles.all}>
      {reading}
      <RecapActions {...actions} />
    </View>
  )
}

const styles = StyleSheet.create({ all: { gap: spacing.xxl } })
