import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { SignInNotice } from '@/foundations/api/accountRecords'
import { api } from '@/foundations/api/functionReferences'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { useNow } from '@/foundations/time/useNow'
import { Button } from '@/ui/controls/Button'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { Notice } from '@/ui/states/Notice'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'

import { signedInWhen } from './macTimes'
import { SIGN_IN_NOTICE_WORDING } from './macWording'

/** Tells of Macs that have signed in to the account, since somebody else's may be among them. */
export function MacSignInNotices() {
  const now = useNow()
  const size = useRowButtonSize()
  const notices = useOrvoQuery(api.identity.deviceLinks.signInNotices, {}).data?.notices ?? []
  const [removed, setRemoved] = useState('')
  const removal = useApiMutation('remove Mac', async (backend, notice: SignInNotice) => {
    await backend.unlinkMac(notice.deviceId)
    return notice.name
  })
  const confirmation = useApiMutation('confirm Mac sign-in', (backend, deviceId: string) =>
    backend.dismissMacSignInNotice(deviceId),
  )
  const isBusy = removal.state.status === 'running' || confirmation.state.status === 'running'
  const hasFailed = removal.state.status === 'error' || confirmation.state.status === 'error'
  if (notices.length === 0 && !removed && !hasFailed) return null

  async function remove(notice: SignInNotice) {
    const name = await removal.mutate(notice)
    if (name) setRemoved(name)
  }

  return (
    <View style={styles.column}>
      {notices.map((notice) => (
        <Notice
          key={notice.deviceId}
          icon="laptopcomputer"
          title={SIGN_IN_NOTICE_WORDING.label}
          accessibilityRole="summary"
          actions={
            <>
              <Button
                label={SIGN_IN_NOTICE_WORDING.remove}
                variant="danger"
                size={size}
                block={false}
                disabled={isBusy}
                accessibilityHint={SIGN_IN_NOTICE_WORDING.removeHint(notice.name)}
                onPress={() => void remove(notice)}
              />
              <Button
                label={SIGN_IN_NOTICE_WORDING.itWasMe}
                size={size}
                block={false}
                disabled={isBusy}
                accessibilityHint={SIGN_IN_NOTICE_WORDING.itWasMeHint}
                onPress={() => void confirmation.mutate(notice.deviceId)}
              />
            </>
          }
        >
          <AppText variant="small" tone="inkSoft">
            {SIGN_IN_NOTICE_WORDING.body(
              notice.name,
              signedInWhen(notice.signedInAt, now.getTime()),
            )}
          </AppText>
        </Notice>
      ))}
      {removed ? (
        <Note tone="ok" icon="checkmark">
          {SIGN_IN_NOTICE_WORDING.removed(removed)}
        </Note>
      ) : null}
      {removal.state.status === 'error' ? (
        <FailureNote>
          {`${SIGN_IN_NOTICE_WORDING.removeFailed} ${userMessageFor(removal.state.error)}`}
        </FailureNote>
      ) : null}
      {confirmation.state.status === 'error' ? (
        <FailureNote>
          {`${SIGN_IN_NOTICE_WORDING.dismissFailed} ${userMessageFor(confirmation.state.error)}`}
        </FailureNote>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ column: { gap: spacing.sm } })
