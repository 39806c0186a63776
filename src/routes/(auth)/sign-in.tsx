import { SignInScreen } from '@/auth/signIn/SignInScreen'
import { MacWindowSignIn } from '@/mac/window/MacWindowSignIn'
import { isMacShell } from '@/platform/mac/macShell'

export default function SignInRoute() {
  return isMacShell() ? <MacWindowSignIn /> : <SignInScreen />
}
