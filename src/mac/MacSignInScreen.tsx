import { useRouter } from 'expo-router'

import { Button } from '@/ui/controls/Button'
import { TitlePage } from '@/ui/screen/TitlePage'

export function MacSignInScreen() {
  const router = useRouter()
  return (
    <TitlePage title="This sign-in opens on your Mac">
      <Button label="Go to Today" variant="primary" onPress={() => router.replace('/')} />
    </TitlePage>
  )
}
