import { CloseButton } from '@/ui/navigation/leaveButtons'
import { TitlePage } from '@/ui/screen/TitlePage'

export const ScanScreen = () => (
  <TitlePage title="Scan a card">
    <CloseButton />
  </TitlePage>
)
