import {
  AI_DISCLOSURE_VERSION,
  AI_DISCLOSURE_VERSION_2026_10_16,
  AI_DISCLOSURE_VERSION_2026_11_14,
} from '@/foundations/consent/disclosures'

export type Disclosure = { version: string; text: string }
/** Without a label it is a plain paragraph. */
export type DisclosureBlock = { label: string | null; icon: string | null; text: string }

type Layout = readonly { label: string; icon: string; sentences: number }[]

const AUDIO = { label: 'Your audio', icon: 'waveform', sentences: 1 }
const TRANSCRIPT = { label: 'The transcript', icon: 'doc.text', sentences: 1 }
const MEMORY = { label: 'What Orvo remembers', icon: 'person.text.rectangle', sentences: 2 }
const CHOICE = { label: 'Your choice', icon: 'checkmark.circle', sentences: 2 }

const LAYOUTS: ReadonlyMap<string, Layout> = new Map([
  [AI_DISCLOSURE_VERSION_2026_10_16, [AUDIO, TRANSCRIPT, CHOICE]],
  [AI_DISCLOSURE_VERSION_2026_11_14, [AUDIO, TRANSCRIPT, CHOICE]],
  [AI_DISCLOSURE_VERSION, [AUDIO, TRANSCRIPT, MEMORY, CHOICE]],
])

export const disclosureSentences = (text: string): string[] => text.split(/(?<=\.) (?=[A-Z])/)

/** The text under its headings; in one piece when it does not fit them, so that nothing goes unsaid. */
export function disclosureBlocks({ version, text }: Disclosure): DisclosureBlock[] {
  const whole = [{ label: null, icon: null, text }]
  const layout = LAYOUTS.get(version)
  if (!layout) return whole
  const left = disclosureSentences(text)
  if (left.length !== layout.reduce((sum, { sentences }) => sum + sentences, 0)) return whole
  return layout.map(({ label, icon, sentences }) => ({
    label,
    icon,
    text: left.splice(0, sentences).join(' '),
  }))
}
