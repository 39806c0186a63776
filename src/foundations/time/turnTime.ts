/** A place in a recording, such as "62:05"; long ones stay in minutes. */
export function turnTime(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds))
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`
}
