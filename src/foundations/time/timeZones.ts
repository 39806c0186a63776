import { wallClockInZone } from '@/contracts/time/zoneClock'

/** Whether this device's time-zone data knows the name. */
export function isKnownTimeZone(zone: string): boolean {
  try {
    wallClockInZone(0, zone)
    return true
  } catch (error) {
    if (error instanceof RangeError) return false
    throw error
  }
}

export function deviceTimeZone(): string {
  try {
    const zone = Intl.DateTimeFormat().resolvedOptions().timeZone
    if (zone) return zone
    console.warn('[time] this device reported no time zone; using UTC')
  } catch (error) {
    const reason = error instanceof Error ? `${error.name}: ${error.message}` : String(error)
    console.warn(`[time] this device's time zone was unreadable; using UTC: ${reason}`)
  }
  return 'UTC'
}
