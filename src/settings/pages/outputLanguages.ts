import { useMe } from '@/foundations/account/useMe'

export const LANGUAGE_FIELDS = [
  { field: 'recap', title: 'Recap', hint: 'the recap you read' },
  { field: 'drafts', title: 'Drafts', hint: 'they go to the other person' },
] as const

export const LANGUAGES = [
  { value: 'meeting', label: "Meeting's language" },
  { value: 'english', label: 'English' },
  { value: 'chinese', label: 'Chinese (简体中文)' },
] as const

export const RECAP_DRAFTS_NOTE =
  "Drafts to the other person follow the meeting's language unless you change it."

/** The languages of this account. What was never chosen follows the meeting. */
export function useOutputLanguages() {
  const chosen = useMe().data?.user.outputLanguage
  return { recap: chosen?.recap ?? 'meeting', drafts: chosen?.drafts ?? 'meeting' }
}

const labelOf = (value: string) =>
  (LANGUAGES.find((language) => language.value === value) ?? LANGUAGES[0]).label

export function useLanguageSummary(): string {
  const { recap, drafts } = useOutputLanguages()
  return `Recap: ${labelOf(recap)} · Drafts: ${labelOf(drafts)}`
}
