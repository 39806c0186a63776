import { TitlePage } from '@/ui/screen/TitlePage'

export const RecordScreen = () => <TitlePage title="Record a conversation" />
