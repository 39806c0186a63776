import type { ReactNode } from 'react'
import {
  KeyboardAvoidingView,
  Platform,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { isMacShell } from '@/platform/mac/macShell'
import { WebForm } from '@/ui/forms/WebForm'
import { layoutFor } from '@/ui/layout/contentColumn'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { AuthMark } from './AuthMark'

type AuthLayoutProps = {
  title: string
  subtitle?: string | null
  footer?: ReactNode
  onSubmit?: () => void
  children: ReactNode
}

/** The frame of every screen that people see before they are signed in. */
export function AuthLayout({ title, subtitle, footer, onSubmit, children }: AuthLayoutProps) {
  const { colors } = useTheme()
  const { width } = useWindowDimensions()
  // A window has room around the form; on a phone the form fills the screen, its footer at the end.
  const inWindow = isMacShell() || (Platform.OS === 'web' && layoutFor(width) === 'wide')

  return (
    <SafeAreaView
      edges={['top', 'bottom']}
      style={[styles.fill, { backgroundColor: colors.canvas }]}
    >
      <WebForm onSubmit={() => onSubmit?.()}>
        <KeyboardAvoidingView behavior="padding" style={styles.fill}>
          <ScrollView
            role="main"
            style={styles.fill}
            contentContainerStyle={[styles.content, inWindow && styles.contentInWindow]}
            keyboardShouldPersistTaps="handled"
            keyboardDismissMode="interactive"
          >
            <View style={styles.header}>
              <AuthMark />
              <AppText variant="title" align="center" accessibilityRole="header">
                {title}
              </AppText>
              {subtitle ? (
                <AppText tone="muted" align="center">
                  {subtitle}
                </AppText>
              ) : null}
            </View>
            <View style={styles.form}>{children}</View>
            {footer ? (
              <View style={[styles.footer, inWindow && styles.footerInWindow]}>{footer}</View>
            ) : null}
          </ScrollView>
        </KeyboardAvoidingView>
      </WebForm>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Clear of the pill that says that the app is offline, or on sample data.
  content: { flexGrow: 1, paddingHorizontal: spacing.lg, paddingTop: spacing.xxl },
  contentInWindow: {
    width: '100%',
    maxWidth: 400 + 2 * spacing.lg,
    alignSelf: 'center',
    justifyContent: 'center',
    paddingBottom: spacing.xl,
  },
  header: { alignItems: 'center', gap: spacing.sm, marginBottom: spacing.xl },
  form: { gap: spacing.md },
  footer: { alignItems: 'center', paddingVertical: spacing.lg, marginTop: 'auto' },
  footerInWindow: { marginTop: spacing.lg, paddingVertical: 0 },
})
