import { GoToTodayButton } from '@/ui/navigation/leaveButtons'
import { TitlePage } from '@/ui/screen/TitlePage'

export const CallbackScreen = () => (
  <TitlePage title="Connecting your calendar">
    <GoToTodayButton />
  </TitlePage>
)
