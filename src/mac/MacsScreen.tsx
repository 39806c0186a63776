import { TitlePage } from '@/ui/screen/TitlePage'

export const MacsScreen = () => <TitlePage title="Your Macs" />
