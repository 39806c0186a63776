import { TitlePage } from '@/ui/screen/TitlePage'

export const ScanScreen = () => <TitlePage title="Scan a card" />
