import { StyleSheet, View } from 'react-native'

import { Button } from '../../controls/Button'
import { AppText } from '../../text/AppText'
import { Icon } from '../../text/Icon'
import { spacing } from '../../theme/tokens'
import { useTheme } from '../../theme/useTheme'
import { useSplitPane } from './splitPane'

export function SplitPaneEmpty({ text }: { text: string }) {
  const { colors } = useTheme()
  const { listCollapsed, showList } = useSplitPane()
  return (
    <View style={[styles.centred, { backgroundColor: colors.canvas }]}>
      <Icon name="doc.text" size={24} color={colors.muted} />
      <AppText variant="small" tone="muted" align="center">
        {text}
      </AppText>
      {listCollapsed ? (
        <View>
          <Button
            size="small"
            block={false}
            icon="sidebar.left"
            label="Show the list"
            onPress={showList}
          />
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  centred: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    padding: spacing.xl,
  },
})
