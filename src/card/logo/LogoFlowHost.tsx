import { useEffect, useRef, useSyncExternalStore } from 'react'
import { Modal, Platform, StyleSheet, View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { showAlert } from '@/platform/alerts'
import { Button } from '@/ui/controls/Button'
import { WebDialog } from '@/ui/navigation/WebDialog'
import { Screen } from '@/ui/screen/Screen'
import { LoadingView } from '@/ui/states/LoadingView'
import { type HostLevel, useHost } from '@/ui/stores/hostStack'

import { LogoCropScreen } from './LogoCropScreen'
import {
  cancelLogoFlow,
  claimLogoFlow,
  logoFlowHostGone,
  logoFlowHosts,
  logoFlowSnapshot,
  type LogoFlowStep,
  logoFlowTiming,
  subscribeLogoFlow,
} from './logoFlow'
import { WebsiteLogoPicker } from './WebsiteLogoPicker'

export const LOGO_EDITOR_FAILED_TITLE = 'Couldn’t open the editor'
export const LOGO_EDITOR_FAILED_BODY = 'Try again.'

const STEP_LABELS: Record<LogoFlowStep['kind'], string> = {
  website: 'Get from website',
  crop: 'Move and zoom',
  working: 'Getting the image ready',
}

/** Shows the full-screen steps of a logo change, while no inner host does. */
export function LogoFlowHost({ level = 'root' }: { level?: HostLevel }) {
  const host = useHost(logoFlowHosts, level, logoFlowHostGone)
  const current = useSyncExternalStore(subscribeLogoFlow, logoFlowSnapshot, logoFlowSnapshot)
  const step = host.top ? current : null

  // Each step is claimed anew: one flow may take the place of another between two drawings.
  useEffect(() => {
    if (step) claimLogoFlow(host.id)
  }, [step, host.id])

  return step ? <StepModal step={step} /> : null
}

function StepModal({ step }: { step: LogoFlowStep }) {
  const onShow = useModalWatch()
  const isWeb = Platform.OS === 'web'
  return (
    <Modal
      // A browser draws the dialog itself, over the page that stays visible behind it.
      transparent={isWeb}
      presentationStyle={isWeb ? undefined : 'fullScreen'}
      animationType={isWeb ? 'fade' : 'slide'}
      onShow={onShow}
      onRequestClose={cancelLogoFlow}
      aria-label={STEP_LABELS[step.kind]}
    >
      {/* Made afresh for each request, which also brings the keyboard's focus into it. */}
      <WebDialog
        key={step.kind === 'working' ? step.kind : step.id}
        label={STEP_LABELS[step.kind]}
        onClose={cancelLogoFlow}
        ownDismiss
      >
        <SafeAreaProvider>
          <GestureHandlerRootView style={styles.fill}>
            <StepContent step={step} />
          </GestureHandlerRootView>
        </SafeAreaProvider>
      </WebDialog>
    </Modal>
  )
}

/** An iPhone may never show a modal that is raised beside another; its job would wait for good. */
function useModalWatch(): () => void {
  const patience = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => {
    if (Platform.OS !== 'ios') return
    patience.current = setTimeout(() => {
      console.warn('[logo] the editor did not appear')
      cancelLogoFlow()
      showAlert({ title: LOGO_EDITOR_FAILED_TITLE, message: LOGO_EDITOR_FAILED_BODY })
    }, logoFlowTiming.showWatchdogMs)
    return () => clearTimeout(patience.current)
  }, [])
  return () => clearTimeout(patience.current)
}

function StepContent({ step }: { step: LogoFlowStep }) {
  if (step.kind === 'crop') {
    return (
      <LogoCropScreen
        image={step.image}
        noun={step.noun}
        note={step.note}
        onCancel={() => step.resolve(null)}
        onUse={step.resolve}
      />
    )
  }
  if (step.kind === 'website') {
    return (
      <WebsiteLogoPicker
        website={step.website}
        noun={step.noun}
        onCancel={() => step.resolve(null)}
        onPick={step.resolve}
      />
    )
  }
  return (
    <Screen scroll={false} edges={['top', 'bottom']}>
      <View style={styles.working}>
        <LoadingView label="Getting the image ready" />
      </View>
      <Button label="Cancel" variant="ghost" onPress={cancelLogoFlow} />
    </Screen>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  working: { flex: 1, justifyContent: 'center' },
})
