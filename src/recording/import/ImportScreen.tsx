import { TitlePage } from '@/ui/screen/TitlePage'

export const ImportScreen = () => <TitlePage title="Import" />
