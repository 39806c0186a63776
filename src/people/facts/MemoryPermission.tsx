import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useMe } from '@/foundations/account/useMe'
import {
  AI_DISCLOSURE_VERSION,
  aiProcessingOf,
  type DisclosureToGrant,
  disclosureToGrant,
  latestVersionOf,
} from '@/foundations/consent/disclosures'
import { PermissionReview } from '@/recording/consent/PermissionReview'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

const MEMORY_NEEDS_PERMISSION = 'Orvo needs your permission to remember what people tell you.'

export type MemoryPermissionOffer = { disclosure: DisclosureToGrant; updating: boolean }

/** The permission that covers relationship memory, once the backend knows it. */
export function useMemoryPermissionOffer(): MemoryPermissionOffer | null {
  const me = useMe()
  const processing = me.data && aiProcessingOf(me.data)
  const latest = latestVersionOf(processing)
  // The first version that speaks of memory is also the newest.
  if (!processing || latest !== AI_DISCLOSURE_VERSION) return null
  return { disclosure: disclosureToGrant(latest), updating: processing.allowed }
}

/** Asks for that permission where its use would show. */
export function MemoryPermission() {
  const offer = useMemoryPermissionOffer()
  const [isReviewing, setReviewing] = useState(false)
  if (!offer) return null
  const close = () => setReviewing(false)
  if (isReviewing) return <PermissionReview {...offer} onDone={close} onCancel={close} />
  return (
    <View style={styles.ask}>
      <AppText variant="small" tone="muted">
        {MEMORY_NEEDS_PERMISSION}
      </AppText>
      <Button
        label="Review permission"
        size="small"
        block={false}
        onPress={() => setReviewing(true)}
      />
    </View>
  )
}

const styles = StyleSheet.create({ ask: { gap: spacing.sm } })
