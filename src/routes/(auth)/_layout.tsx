import { Stack } from 'expo-router'

import { mainLandmark } from '@/shell/mainLandmark'

// Sign-in lies beneath sign-up when someone arrives there first.
export const unstable_settings = { initialRouteName: 'sign-in' }

export default function AuthStackLayout() {
  return <Stack screenOptions={{ headerShown: false }} screenLayout={mainLandmark} />
}
