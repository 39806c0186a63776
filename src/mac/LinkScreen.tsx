import { GoToTodayButton } from '@/ui/navigation/leaveButtons'
import { TitlePage } from '@/ui/screen/TitlePage'

export const LinkScreen = () => (
  <TitlePage title="Link a Mac">
    <GoToTodayButton />
  </TitlePage>
)
