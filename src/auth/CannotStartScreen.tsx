import { StatusBar } from 'expo-status-bar'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type CannotStartScreenProps = { heading: string; body: string; developerNote?: string }

/** Stands in for the whole app when nobody can be signed in. */
export function CannotStartScreen({ heading, body, developerNote }: CannotStartScreenProps) {
  const { scheme, colors } = useTheme()
  return (
    <View accessibilityRole="alert" style={[styles.screen, { backgroundColor: colors.canvas }]}>
      <StatusBar style={scheme === 'light' ? 'dark' : 'light'} />
      <AppText variant="title" tone="orvo" align="center">
        Orvo
      </AppText>
      <AppText variant="heading" align="center">
        {heading}
      </AppText>
      <AppText tone="muted" align="center" style={styles.body}>
        {body}
      </AppText>
      {developerNote ? (
        <AppText variant="caption" tone="muted" align="center" selectable style={styles.body}>
          {developerNote}
        </AppText>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    padding: spacing.xl,
  },
  body: { maxWidth: 420 },
})
