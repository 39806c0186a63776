/** How names and short texts that people typed are compared: case and extra spaces do not count. */
export const normalForm = (text: string): string => text.trim().toLowerCase().replace(/\s+/g, ' ')
