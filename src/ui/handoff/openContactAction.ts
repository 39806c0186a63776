import { deviceName } from '@/foundations/words/deviceWords'
import { showAlert } from '@/platform/notices/alerts'

import type { ContactAction, ContactKind } from './contactActions'
import { copyText } from './copyText'
import { openUrl } from './openUrl'

type Failure = { title: string; message: string; copy: string }

const FAILURES: Record<ContactKind, () => Failure> = {
  email: () => ({
    title: 'Could not open Mail',
    message: `Set up a mail account on this ${deviceName()}, or copy the address.`,
    copy: 'Copy address',
  }),
  whatsapp: () => ({
    title: 'Could not open WhatsApp',
    message: 'Install WhatsApp, or copy the number.',
    copy: 'Copy number',
  }),
  call: () => ({
    title: 'Could not start a call',
    message: 'This device cannot place calls. You can copy the number.',
    copy: 'Copy number',
  }),
  linkedin: () => ({
    title: 'Could not open LinkedIn',
    message: 'The link could not be opened on this device.',
    copy: 'Copy link',
  }),
}

/** Reaches the person, or says what is in the way and offers the address to copy instead. */
export async function openContactAction(action: ContactAction) {
  const { kind, label, url, problem } = action
  if (url !== null && (await openUrl(url, label)).ok) return
  const failure = FAILURES[kind]()
  offerCopy(
    action,
    url === null ? { ...failure, title: `Cannot open ${label}`, message: problem } : failure,
  )
}

/** Says why the person could not be reached; `copy` names the way out. */
export const offerCopy = (
  { copyValue, kind }: ContactAction,
  { title, message, copy }: Failure,
): void =>
  showAlert({
    title,
    message,
    buttons: [
      { text: 'Cancel', style: 'cancel' },
      { text: copy, onPress: () => void copyOrSay(copyValue, kind) },
    ],
  })

async function copyOrSay(text: string, what: string) {
  if (await copyText(text, what)) return
  showAlert({
    title: 'Could not copy',
    message: 'Copying to the clipboard failed. Please try again.',
  })
}
