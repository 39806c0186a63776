import { isMacShell } from '@/platform/mac/macShell'

/** In the Mac companion's window its own recorder records. */
export const useCanRecordHere = (): boolean => !isMacShell()
