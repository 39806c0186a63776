import { useId, useRef, useSyncExternalStore } from 'react'
import { Modal, StyleSheet, View } from 'react-native'

import {
  type PendingAlert,
  answerAlert,
  currentAlert,
  subscribeAlerts,
} from '@/platform/notices/alertQueue'
import type { AlertButton } from '@/platform/notices/alerts.types'

import { Button } from '../controls/Button'
import { useReduceMotion } from '../controls/useReduceMotion'
import { useDialogFocus } from '../popover/dialogFocus'
import { AppText } from '../text/AppText'
import { radius, spacing } from '../theme/tokens'
import { elevation, useTheme } from '../theme/useTheme'

/** Draws the alerts that a browser lacks. One raised before this is mounted waits for it. */
export function AlertHost() {
  const alert = useSyncExternalStore(subscribeAlerts, currentAlert, currentAlert)
  return alert ? <AlertDialog key={alert.id} alert={alert} /> : null
}

function AlertDialog({ alert }: { alert: PendingAlert }) {
  const reduceMotion = useReduceMotion('alert')
  const messageId = useId()
  return (
    <Modal
      transparent
      animationType={reduceMotion ? 'none' : 'fade'}
      onRequestClose={() => leave(alert)}
      aria-label={alert.title}
      aria-describedby={alert.message ? messageId : undefined}
    >
      <AlertCard alert={alert} messageId={messageId} />
    </Modal>
  )
}

/** Escape stands for the cancel button, as on phones. */
function leave(alert: PendingAlert) {
  answerAlert(alert, alert.buttons.find((button) => button.style === 'cancel') ?? onlyButton(alert))
}

const onlyButton = ({ buttons }: PendingAlert): AlertButton | undefined =>
  buttons.length === 1 ? buttons[0] : undefined

/** The one that Enter presses. It never deletes: a key held too long must not lose anything. */
function mainButton({ buttons }: PendingAlert): AlertButton | undefined {
  const isDestructive = buttons.some((button) => button.style === 'destructive')
  return buttons.find((button) => (button.style === 'cancel') === isDestructive) ?? buttons[0]
}

function AlertCard({ alert, messageId }: { alert: PendingAlert; messageId: string }) {
  const { colors } = useTheme()
  const main = mainButton(alert)
  const mainRef = useRef<View>(null)
  const panelRef = useDialogFocus(() => leave(alert), mainRef)
  const isStacked = alert.buttons.length > 2
  return (
    <View style={[styles.layer, { backgroundColor: colors.scrim }]}>
      <View
        ref={panelRef}
        style={[styles.card, { backgroundColor: colors.raised }, elevation(colors)]}
      >
        <AppText variant="heading" accessibilityRole="header">
          {alert.title}
        </AppText>
        {alert.message ? (
          <AppText variant="small" tone="inkSoft" nativeID={messageId}>
            {alert.message}
          </AppText>
        ) : null}
        <View style={isStacked ? styles.stacked : styles.buttons}>
          {alert.buttons.map((button, index) => (
            <View key={`${index} ${button.text}`} ref={button === main ? mainRef : undefined}>
              <Button
                label={button.text}
                variant={variantOf(button, alert.buttons)}
                block={isStacked}
                onPress={() => answerAlert(alert, button)}
              />
            </View>
          ))}
        </View>
      </View>
    </View>
  )
}

function variantOf(button: AlertButton, buttons: readonly AlertButton[]) {
  if (button.style === 'destructive') return 'danger'
  const isFirstOffer = button === buttons.find(({ style }) => !style || style === 'default')
  return isFirstOffer ? 'primary' : 'secondary'
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
  card: {
    width: '100%',
    maxWidth: 400,
    borderRadius: radius.xl,
    padding: spacing.xl,
    gap: spacing.sm,
  },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: spacing.sm,
    marginTop: spacing.md,
  },
  stacked: { gap: spacing.sm, marginTop: spacing.md },
})
