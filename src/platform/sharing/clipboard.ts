import * as Clipboard from 'expo-clipboard'

/** False when the system refuses, which browsers do outside a press; rejects when it fails. */
export const copyToClipboard = (text: string): Promise<boolean> => Clipboard.setStringAsync(text)
