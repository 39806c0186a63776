import * as Clipboard from 'expo-clipboard'

/** Rejects when the system refuses, which browsers do outside a press. */
export async function copyToClipboard(text: string): Promise<void> {
  const copied = await Clipboard.setStringAsync(text)
  if (!copied) throw new Error('The clipboard refused the text')
}
