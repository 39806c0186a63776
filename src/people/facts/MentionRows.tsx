import { StyleSheet, View } from 'react-native'

import type { Fact } from '@/foundations/api/meetingRecords'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type FactMention, mentionLabel, mentionSides } from './factWording'
import type { FactActions } from './useFactActions'

export type MentionRowsProps = {
  fact: Fact
  actions: FactActions
  onLink: (mention: FactMention) => void
}

/** Offers to link or add each person whom a fact names and who is not among the user's people. */
export function MentionRows({ fact, actions, onLink }: MentionRowsProps) {
  const { colors } = useTheme()
  const busy = actions.busy.has(fact.id)
  return mentionSides(fact).map((mention) => {
    const { side, name } = mention
    return (
      <View key={side} style={[styles.row, { borderTopColor: colors.line }]}>
        <AppText variant="small" style={styles.name}>
          {mentionLabel(name)}
        </AppText>
        <Button
          label="Link"
          variant="ghost"
          size="small"
          block={false}
          accessibilityLabel={`Link ${name} to someone in your people`}
          disabled={busy}
          onPress={() => onLink(mention)}
        />
        <Button
          label="Add"
          variant="ghost"
          size="small"
          block={false}
          accessibilityLabel={`Add ${name} to your people`}
          loading={busy}
          onPress={() => void actions.run({ kind: 'add', factId: fact.id, side, name })}
        />
      </View>
    )
  })
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingVertical: spacing.xs,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1 },
})
