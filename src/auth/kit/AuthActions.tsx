import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { hitSize, spacing } from '@/ui/theme/tokens'

/** The main button of a form and the links under it. */
export function AuthActions({ children }: { children: ReactNode }) {
  return <View style={styles.actions}>{children}</View>
}

type AuthLinkProps = { label: string; disabled: boolean; onPress: () => void }

export function AuthLink({ label, disabled, onPress }: AuthLinkProps) {
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ hovered }) => [styles.line, { opacity: opacityOf(disabled, hovered) }]}
    >
      <AppText variant="smallStrong" tone="orvo" align="center">
        {label}
      </AppText>
    </PressArea>
  )
}

type AuthFooterProps = { prompt: string; link: string; disabled: boolean; onPress: () => void }

/** Leads to the other way in. The whole line can be pressed. */
export function AuthFooter({ prompt, link, disabled, onPress }: AuthFooterProps) {
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel={`${prompt} ${link}`}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ hovered }) => [styles.line, { opacity: opacityOf(disabled, hovered) }]}
    >
      <AppText variant="small" align="center">
        {prompt}{' '}
        <AppText variant="small" tone="orvo">
          {link}
        </AppText>
      </AppText>
    </PressArea>
  )
}

const opacityOf = (disabled: boolean, hovered: boolean) => (disabled ? 0.5 : hovered ? 0.8 : 1)

const styles = StyleSheet.create({
  actions: { marginTop: spacing.sm, gap: spacing.xs },
  line: { minHeight: hitSize, alignItems: 'center', justifyContent: 'center' },
})
