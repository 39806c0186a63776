import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import type { Disclosure } from './disclosureBlocks'
import { DisclosureBlocks, PrivacyPolicyLink } from './DisclosureText'
import { useGrantConsent } from './useGrantConsent'

export type PermissionReviewProps = {
  disclosure: Disclosure
  /** An older disclosure is allowed already and stays so. */
  updating: boolean
  onDone: () => void
  onCancel: () => void
}

/** Asks for AI processing inside a page. */
export function PermissionReview({
  disclosure,
  updating,
  onDone,
  onCancel,
}: PermissionReviewProps) {
  const { state, mutate } = useGrantConsent()
  async function allow() {
    if (await mutate(disclosure.version)) onDone()
  }
  return (
    <View style={styles.review}>
      <AppText variant="title" accessibilityRole="header">
        {updating ? 'Updated permission' : 'Allow AI processing?'}
      </AppText>
      {updating ? (
        <AppText tone="muted">Your current permission keeps working if you choose Not now.</AppText>
      ) : null}
      <DisclosureBlocks disclosure={disclosure} />
      <PrivacyPolicyLink />
      <Button
        label={updating ? 'Accept' : 'Allow'}
        variant="primary"
        loading={state.status === 'running'}
        onPress={() => void allow()}
      />
      <Button label="Not now" onPress={onCancel} />
      {state.status === 'error' ? (
        <AppText tone="bad" accessibilityRole="alert">
          {userMessageFor(state.error)}
        </AppText>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ review: { gap: spacing.md } })
