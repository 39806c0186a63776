import { usePathname } from 'expo-router'
import { useEffect, useRef, useSyncExternalStore } from 'react'
import { Modal, Platform } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { holdBrowserBack } from '@/ui/navigation/browserBack'
import { WebDialog } from '@/ui/navigation/WebDialog'
import { type HostLevel, useHost } from '@/ui/stores/hostStack'

import { CropStepScreen } from './crop/CropStepScreen'
import { cancelWithAlert } from './editorFailed'
import { GettingReady } from './GettingReady'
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
import { WebsiteLogoPicker } from './website/WebsiteLogoPicker'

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
  // Otherwise the page would change beneath the step, which stays.
  const path = usePathname()
  useEffect(() => holdBrowserBack(path, cancelLogoFlow), [path])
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
          <StepContent step={step} />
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
      cancelWithAlert()
    }, logoFlowTiming.showWatchdogMs)
    return () => clearTimeout(patience.current)
  }, [])
  return () => clearTimeout(patience.current)
}

function StepContent({ step }: { step: LogoFlowStep }) {
  if (step.kind === 'crop') {
    return (
      <CropStepScreen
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
  return <GettingReady />
}
