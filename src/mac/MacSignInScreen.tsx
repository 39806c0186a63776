import { GoToTodayButton } from '@/ui/navigation/leaveButtons'
import { TitlePage } from '@/ui/screen/TitlePage'

export const MacSignInScreen = () => (
  <TitlePage title="This sign-in opens on your Mac">
    <GoToTodayButton />
  </TitlePage>
)
