import { TitlePage } from '@/ui/screen/TitlePage'

export const DebriefScreen = () => <TitlePage title="Debrief" />
