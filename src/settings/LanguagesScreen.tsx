import { TitlePage } from '@/ui/screen/TitlePage'

export const LanguagesScreen = () => <TitlePage title="Languages" />
