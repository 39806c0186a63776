import { CloseButton } from '@/ui/navigation/leaveButtons'
import { TitlePage } from '@/ui/screen/TitlePage'

export const AddPersonScreen = () => (
  <TitlePage title="Add a person">
    <CloseButton />
  </TitlePage>
)
