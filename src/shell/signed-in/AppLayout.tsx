import { Stack } from 'expo-router'
import { useEffect } from 'react'

import { resetLogoFlow } from '@/card/logo/logoFlow'
import { LogoFlowHost } from '@/card/logo/LogoFlowHost'
import { useSession } from '@/foundations/account/session'
import { useResumeMacSignIn } from '@/mac/useResumeMacSignIn'
import { useSignOutMacsAfterPasswordReset } from '@/mac/useSignOutMacsAfterPasswordReset'
import { MacAccountCheck } from '@/mac/window/MacAccountCheck'
import { AddPersonFlowProvider } from '@/people/picker/addPersonFlow'
import { homeScreen } from '@/platform/homeScreen'
import { useSharedImportRedirect } from '@/recording/import/useSharedImportRedirect'
import { forgetPlayback } from '@/recording/playback/playback'
import { useRecoverTakes } from '@/recording/upload/recoverTakes'
import { installReminderForegroundHandler, useNotificationTaps } from '@/reminders/notificationTaps'
import { useNudgeSync } from '@/reminders/nudge/useNudgeSync'
import { useReminderSync } from '@/reminders/useReminderSync'
import { titleInStack } from '@/ui/navigation/header/pageTitles'
import { phoneBackTitle, useStackOptions } from '@/ui/navigation/header/stackOptions'
import { resetOpenStores } from '@/ui/stores/resetOpenStores'
import { WidgetLaunch } from '@/widgets/launch/WidgetLaunch'
import { WidgetSync } from '@/widgets/WidgetSync'

import { useLaterPages } from '../later/laterPages'
import { mainLandmark } from '../mainLandmark'
import { AccountGate } from './AccountGate'
import { modalOptions } from './modalOptions'

installReminderForegroundHandler()

/** Only iPhones have them. */
const hasWidgets = homeScreen !== null

/** All that is reached while signed in. Another account starts it afresh. */
export function AppLayout() {
  const { userId } = useSession()
  return (
    <AccountGate>
      <AddPersonFlowProvider key={userId ?? 'signed-out'}>
        <SignedInArea />
      </AddPersonFlowProvider>
    </AccountGate>
  )
}

function SignedInArea() {
  const { screenOptions } = useStackOptions([])

  useLaterPages()
  useReminderSync()
  useNudgeSync()
  useNotificationTaps()
  useSharedImportRedirect()
  useRecoverTakes()
  useResumeMacSignIn()
  useSignOutMacsAfterPasswordReset()
  useEffect(
    () => () => {
      forgetPlayback()
      resetOpenStores()
      resetLogoFlow()
    },
    [],
  )

  return (
    <>
      <Stack
        screenOptions={({ navigation, route }) => ({
          ...screenOptions,
          // Decided before the page comes: a header that follows would have an iPhone begin the page anew.
          headerShown: route.name.startsWith('settings/'),
          // A browser's back button above this page is called by it.
          title: titleInStack(navigation.getState(), route.key),
        })}
        screenLayout={mainLandmark}
      >
        <Stack.Screen name="(tabs)" />
        <Stack.Screen
          name="settings"
          options={{ headerShown: true, ...phoneBackTitle('My card') }}
        />
        <Stack.Screen name="record" options={modalOptions({ fullScreen: true, held: true })} />
        <Stack.Screen name="debrief" options={modalOptions({ held: true })} />
        <Stack.Screen name="people/add" options={modalOptions()} />
        <Stack.Screen name="people/scan" options={modalOptions()} />
        <Stack.Screen name="import" options={modalOptions()} />
        <Stack.Screen name="admin" options={{ title: 'Orvo Ops' }} />
      </Stack>
      <WidgetSync enabled={hasWidgets} />
      <WidgetLaunch enabled={hasWidgets} />
      <LogoFlowHost />
      <MacAccountCheck />
    </>
  )
}
