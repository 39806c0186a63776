import { useRouter } from 'expo-router'

import { AuthMark } from '@/auth/kit/AuthMark'
import { Button } from '@/ui/controls/Button'
import { leaveLonePage } from '@/ui/navigation/dismissModal'
import { MessagePage } from '@/ui/screen/MessagePage'

import { SIGN_IN_WORDING } from '../links/macWording'
import type { MacSignInScreenProps } from './MacSignInScreen.types'

/** Orvo for Mac signs in through a browser on the Mac, so a phone only says so. */
export function MacSignInScreen(_: MacSignInScreenProps) {
  const router = useRouter()
  return (
    <MessagePage
      mark={<AuthMark />}
      title={SIGN_IN_WORDING.notOnPhoneTitle}
      body={SIGN_IN_WORDING.notOnPhoneBody}
    >
      <Button
        label={SIGN_IN_WORDING.backToToday}
        variant="primary"
        block={false}
        onPress={() => leaveLonePage(router)}
      />
    </MessagePage>
  )
}
