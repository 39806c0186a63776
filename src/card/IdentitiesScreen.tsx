import { TitlePage } from '@/ui/screen/TitlePage'

export const IdentitiesScreen = () => <TitlePage title="Identities" />
