import { StyleSheet, View } from 'react-native'

import { AuthMark } from '@/auth/kit/AuthMark'
import type { MacLinkRequest } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { Screen } from '@/ui/screen/Screen'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { Fact } from './Fact'
import { minutesAgo } from './macTimes'
import { LINK_WORDING } from './macWording'
import type { Decision } from './useMacLink'

type AskPanelProps = {
  request: MacLinkRequest
  seenAt: number
  email: string | null
  busy: Decision | null
  error: unknown
  onDecide: (decision: Decision) => void
}

/** Shows what asks to be linked, so that people approve their own Mac and no other. */
export function AskPanel({ request, seenAt, email, busy, error, onDecide }: AskPanelProps) {
  return (
    <Screen edges={['top', 'bottom']} contentStyle={styles.page}>
      <View style={styles.column}>
        <AuthMark />
        <AppText variant="heading" accessibilityRole="header" aria-level={1} align="center">
          {LINK_WORDING.askTitle}
        </AppText>
        <Panel style={styles.facts}>
          <Fact label={LINK_WORDING.macLabel} value={request.deviceName} />
          <View>
            <AppText variant="small" tone="muted">
              {LINK_WORDING.codeShownLabel}
            </AppText>
            <AppText
              variant="heading"
              style={styles.code}
              accessibilityLabel={[...request.userCode].join(' ')}
            >
              {request.userCode}
            </AppText>
            <AppText variant="small" tone="muted">
              {LINK_WORDING.matchLine}
            </AppText>
          </View>
          <Fact
            label={LINK_WORDING.requestedLabel}
            value={minutesAgo(request.requestedAt, seenAt)}
          />
          <Fact label={LINK_WORDING.accountLabel} value={email || LINK_WORDING.accountUnknown} />
        </Panel>
        <AppText>{LINK_WORDING.whatItDoes}</AppText>
        <Note tone="bad" icon="exclamationmark.triangle.fill">
          {LINK_WORDING.warning}
        </Note>
        {error ? <Note tone="bad">{refusalOf(error)}</Note> : null}
        <Button
          label={LINK_WORDING.approve}
          variant="primary"
          loading={busy === 'approve'}
          disabled={busy !== null}
          onPress={() => onDecide('approve')}
        />
        <Button
          label={LINK_WORDING.cancel}
          loading={busy === 'deny'}
          disabled={busy !== null}
          onPress={() => onDecide('deny')}
        />
      </View>
    </Screen>
  )
}

/** The backend refuses an eleventh Mac in these words. */
const refusalOf = (error: unknown): string =>
  error instanceof OrvoApiError && error.problem === 'invalid_state'
    ? LINK_WORDING.limit
    : userMessageFor(error)

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  column: { width: '100%', maxWidth: 420, alignSelf: 'center', gap: spacing.md },
  facts: { gap: spacing.md },
  code: { letterSpacing: 3, fontVariant: ['tabular-nums'] },
})
