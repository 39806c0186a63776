import { type GestureResponderEvent, Platform, StyleSheet } from 'react-native'

import { PRIVACY_URL, TERMS_URL } from '@/foundations/limits/publicAddresses'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { openLegalPage } from '../openLegalPage'

export function SignUpAgreement() {
  return (
    <AppText variant="small" tone="muted" align="center" style={styles.agreement}>
      By creating an account you agree to the <LegalLink label="Terms" url={TERMS_URL} /> and{' '}
      <LegalLink label="Privacy policy" url={PRIVACY_URL} />.
    </AppText>
  )
}

function LegalLink({ label, url }: { label: string; url: string }) {
  // A browser's own link can be reached by keyboard; the press itself is still ours.
  const webLink = Platform.OS === 'web' ? { href: url } : undefined
  const open = (event: GestureResponderEvent) => {
    event.preventDefault()
    void openLegalPage(label, url)
  }
  return (
    <AppText
      {...webLink}
      variant="small"
      tone="orvo"
      accessibilityRole="link"
      accessibilityLabel={label}
      onPress={open}
      style={styles.link}
    >
      {label}
    </AppText>
  )
}

const styles = StyleSheet.create({
  agreement: { paddingVertical: spacing.sm },
  // Colour alone does not show everyone what can be pressed.
  link: { textDecorationLine: 'underline' },
})
