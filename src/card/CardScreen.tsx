import { TitlePage } from '@/ui/screen/TitlePage'

export const CardScreen = () => <TitlePage title="My card" />
