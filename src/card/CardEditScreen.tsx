import { Screen } from '@/ui/screen/Screen'

/** So far the header says all there is. */
export const CardEditScreen = () => <Screen />
