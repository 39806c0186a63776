import { TitlePage } from '@/ui/screen/TitlePage'

export const CardEditScreen = () => <TitlePage title="Your card" />
