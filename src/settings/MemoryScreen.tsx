import { TitlePage } from '@/ui/screen/TitlePage'

export const MemoryScreen = () => <TitlePage title="Forget what Orvo has learned" />
