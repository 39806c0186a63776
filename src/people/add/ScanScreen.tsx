import { useRouter } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { logFailure } from '@/foundations/reporting/logFailure'
import { firstName } from '@/foundations/words/peopleWords'
import { openAppSettings } from '@/platform/links/links'
import { QrCamera } from '@/platform/pictures/camera'
import { Button } from '@/ui/controls/Button'
import { dismissModal } from '@/ui/navigation/dismissModal'
import { Screen } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'
import { radius } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { FormTitle } from './FormTitle'
import { ScannedCard } from './ScannedCard'
import { useCameraAccess } from './useCameraAccess'
import { useScanner } from './useScanner'

/** Reads the code on somebody's card into the form for a new person. */
export function ScanScreen() {
  const scanner = useScanner()
  const { card, message } = scanner
  const problem = message ? <Problem>{message}</Problem> : null
  if (card) {
    return (
      <ScanFrame>
        <ScannedCard card={card} />
        <Button
          label={`Add ${card.callName || firstName(card.displayName)}`}
          variant="primary"
          onPress={() => scanner.add(card)}
        />
        <Button label="Scan another card" variant="ghost" onPress={scanner.scanAnother} />
        {problem}
      </ScanFrame>
    )
  }
  return (
    <ScanFrame>
      <CameraPart onCode={scanner.take} onCannotStart={scanner.cameraFailed} />
      {scanner.isLookingUp ? <AppText>Looking up the Orvo card…</AppText> : null}
      {problem}
      {problem ? <Button label="Try another code" onPress={scanner.scanAnother} /> : null}
    </ScanFrame>
  )
}

function ScanFrame({ children }: { children: ReactNode }) {
  const router = useRouter()
  return (
    <Screen edges={['top', 'bottom']}>
      <FormTitle
        title="Scan a card"
        action={
          <Button
            label="Close"
            variant="ghost"
            block={false}
            onPress={() => dismissModal(router)}
          />
        }
      />
      {children}
    </Screen>
  )
}

const Problem = ({ children }: { children: string }) => (
  <AppText tone="bad" accessibilityRole="alert">
    {children}
  </AppText>
)

type CameraPartProps = { onCode: (text: string) => void; onCannotStart: () => void }

function CameraPart(camera: CameraPartProps) {
  const { colors } = useTheme()
  const { access, ask, asking, failed } = useCameraAccess()
  if (access === null) return <AppText>Checking camera access…</AppText>
  if (access === 'none') return <AppText>There is no camera here to scan a code with.</AppText>
  if (access === 'denied') return <CameraDenied onAskAgain={ask} />
  if (access === 'granted') {
    return (
      <>
        <AppText>
          Point the camera at a name card QR code. You can check the details before saving.
        </AppText>
        <View style={[styles.camera, { backgroundColor: colors.panel }]}>
          <QrCamera {...camera} />
        </View>
        <AppText variant="small" tone="muted">
          No photos are taken or stored.
        </AppText>
      </>
    )
  }
  return (
    <>
      <AppText variant="heading" accessibilityRole="header">
        Scan a name card QR code
      </AppText>
      <AppText>
        Orvo uses the camera only to scan a name card QR code. No photos are taken or stored.
      </AppText>
      <Button label="Allow camera access" variant="primary" disabled={asking} onPress={ask} />
      {failed ? <Problem>Could not request camera access. Try again.</Problem> : null}
    </>
  )
}

function CameraDenied({ onAskAgain }: { onAskAgain: () => void }) {
  const [failed, setFailed] = useState(false)
  async function openSettings() {
    setFailed(false)
    try {
      await openAppSettings()
    } catch (error) {
      logFailure('[scan] Settings failed', error, 'people.open_settings')
      setFailed(true)
    }
  }
  return (
    <>
      <AppText variant="heading" accessibilityRole="header">
        Camera access is off
      </AppText>
      {Platform.OS === 'web' ? (
        <>
          <AppText>
            Allow the camera in the settings beside the page’s address to scan a name card QR code.
            Orvo does not take or store photos.
          </AppText>
          <Button label="Try again" onPress={onAskAgain} />
        </>
      ) : (
        <>
          <AppText>
            Allow camera access in Settings to scan a name card QR code. Orvo does not take or store
            photos.
          </AppText>
          <Button label="Open Settings" onPress={() => void openSettings()} />
        </>
      )}
      {failed ? (
        <Problem>Could not open Settings. Open your phone’s Settings and choose Orvo.</Problem>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  camera: { height: 330, borderRadius: radius.lg, overflow: 'hidden' },
})
