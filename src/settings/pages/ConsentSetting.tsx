import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { useMe } from '@/foundations/account/useMe'
import type { AiProcessing } from '@/foundations/api/accountRecords'
import { syncRememberedConsent } from '@/foundations/consent/consentMemory'
import {
  aiProcessingOf,
  disclosureToGrant,
  latestVersionOf,
  offersUpdatedPermission,
} from '@/foundations/consent/disclosures'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { PermissionReview } from '@/recording/consent/PermissionReview'
import { Button } from '@/ui/controls/Button'
import { ListRow } from '@/ui/lists/ListRow'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** Shows, grants, renews and withdraws the permission to have recordings transcribed and recapped. */
export function ConsentSetting() {
  const { userId } = useSession()
  const me = useMe()
  const { controlText } = useControlMetrics()
  const [review, setReview] = useState<'allow' | 'update' | null>(null)
  const withdrawal = useApiMutation('Withdraw AI processing', (backend) =>
    backend.withdrawAiProcessingConsent(),
  )
  const permission = me.data ? aiProcessingOf(me.data) : undefined
  const allowed = permission?.allowed
  const hasUpdate = offersUpdatedPermission(permission)
  useEffect(() => syncRememberedConsent(userId ?? null, allowed), [userId, allowed])

  return (
    <View style={styles.column}>
      <View style={styles.status}>
        <AppText style={[controlText, styles.line]}>{statusLine(permission)}</AppText>
        {permission && !review && !hasUpdate ? (
          <Button
            label={allowed ? 'Review' : 'Allow'}
            size="small"
            block={false}
            accessibilityLabel={allowed ? 'Review AI permission' : 'Allow AI processing'}
            onPress={() => setReview('allow')}
          />
        ) : null}
      </View>
      {me.error ? <AppText tone="bad">{userMessageFor(me.error)}</AppText> : null}
      {review ? (
        <PermissionReview
          disclosure={disclosureToGrant(latestVersionOf(permission))}
          updating={review === 'update'}
          onDone={() => setReview(null)}
          onCancel={() => setReview(null)}
        />
      ) : hasUpdate ? (
        <UpdatedPermission onPress={() => setReview('update')} />
      ) : null}
      {permission?.version ? (
        <Button
          label="Withdraw"
          loading={withdrawal.state.status === 'running'}
          onPress={() => askToWithdraw(() => void withdrawal.mutate())}
        />
      ) : null}
      {withdrawal.state.status === 'error' ? (
        <AppText tone="bad" accessibilityRole="alert">
          {userMessageFor(withdrawal.state.error)}
        </AppText>
      ) : null}
    </View>
  )
}

function statusLine(permission: AiProcessing | undefined): string {
  if (!permission) return 'AI processing: Checking…'
  if (!permission.allowed) return 'AI processing: Not allowed'
  if (!permission.grantedAt) return 'AI processing: Allowed'
  return `AI processing: Allowed since ${new Date(permission.grantedAt).toLocaleDateString()}`
}

const askToWithdraw = (withdraw: () => void) =>
  confirm({
    title: 'Withdraw AI processing?',
    message:
      'Existing recaps stay. New recordings will not be processed until you allow AI processing again.',
    destructive: 'Withdraw',
    onConfirm: withdraw,
  })

function UpdatedPermission({ onPress }: { onPress: () => void }) {
  const { colors } = useTheme()
  return (
    <ListRow
      accessibilityLabel="Updated permission"
      onPress={onPress}
      trailing={<Icon name="chevron.right" size={16} color={colors.muted} fallback="›" />}
    >
      <AppText>Updated permission</AppText>
      <AppText variant="caption" tone="muted">
        Optional. Your current permission keeps working.
      </AppText>
    </ListRow>
  )
}

const styles = StyleSheet.create({
  column: { gap: 12 },
  status: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  line: { flex: 1 },
})
