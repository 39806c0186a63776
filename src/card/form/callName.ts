import { CARD_LIMITS } from '@/foundations/limits/limits'

import { CALL_NAME_WORDS } from './callNameWords'

const NICKNAME = /[("“]([^()"“”]*)[)"”]/
const NICKNAMES = new RegExp(NICKNAME, 'g')
const LOOSE_QUOTES = /[()"“”]/g
/** What stands after it is no longer the name: "Sam Lee - Sales", "Sam Lee @ Acme". */
const SEPARATOR = /\s[-–—|·/@]\s/
const SYMBOLS_ONLY =
  /^[\u0021-\u002F\u003A-\u0040\u005B-\u0060\u007B-\u007E\u00A0-\u00BF\u2000-\u2BFF\u3000-\u303F\uFE00-\uFE0F\u{10000}-\u{10FFFF}]+$/u
const ACRONYM = /^[A-Z]{2,6}$/

/** What people call somebody, guessed from a full name as it stands on a name card. */
export function suggestCallName(fullName: string): string {
  const whole = fullName.trim().replace(/\s+/g, ' ')
  const candidate = nickname(whole) ?? calledName(nameWords(whole), hasLowerCase(whole)).trim()
  return withinLength(candidate || whole, CARD_LIMITS.callNameMax)
}

/** The longest start of whole characters that is at most `max` UTF-16 code units long. */
export function withinLength(text: string, max: number): string {
  let kept = ''
  for (const character of text) {
    if (kept.length + character.length > max) break
    kept += character
  }
  return kept.trim()
}

const hasLowerCase = (name: string) => /[a-z]/.test(name)
const withoutStops = (word: string) => word.replaceAll('.', '')

/** The form in which a word is looked up. Phones type ’ where the lists say '. */
const keyOf = (word: string) =>
  word
    .toLowerCase()
    .replaceAll('’', "'")
    .replace(/[.,]+$/, '')

/** In a name written all in capitals, an acronym cannot be told from a name. */
const isCredential = (word: string, mixedCase: boolean) =>
  CALL_NAME_WORDS.credentials.has(withoutStops(word).toLowerCase()) ||
  (mixedCase && ACRONYM.test(withoutStops(word)))

function nickname(name: string): string | null {
  const inner = NICKNAME.exec(name)?.[1]?.trim()
  if (!inner || inner.includes(' ') || isCredential(inner, hasLowerCase(name))) return null
  return inner
}

function nameWords(name: string): string[] {
  const bare = name.replace(NICKNAMES, ' ').replace(LOOSE_QUOTES, ' ')
  const [beforeSeparator = ''] = bare.split(SEPARATOR)
  const [beforeComma = ''] = beforeSeparator.split(',')
  // "Sam Lee, PhD" ends at the comma; "Lee, Sam" goes on after it.
  const named = beforeComma.trim().includes(' ')
    ? beforeComma
    : beforeSeparator.replaceAll(',', ' ')
  return named
    .split(/\s+/)
    .filter(
      (word) =>
        word && (!SYMBOLS_ONLY.test(word) || CALL_NAME_WORDS.businessWords.has(keyOf(word))),
    )
}

function calledName(words: string[], mixedCase: boolean): string {
  if (words.some((word) => CALL_NAME_WORDS.businessWords.has(keyOf(word)))) return words.join(' ')
  const person = withoutTitles(withoutCredentials(words, mixedCase))
  const patronymic = person.findIndex(
    (word, index) => index > 0 && CALL_NAME_WORDS.patronymics.has(keyOf(word)),
  )
  if (patronymic > 0) return givenName(person.slice(0, patronymic))

  const [first = '', ...others] = person
  if (others.length > 0 && CALL_NAME_WORDS.surnames.has(keyOf(first))) {
    // "Tan Wei Ming" is called Wei Ming, "Tan Wei Ming Kelvin" is called Kelvin.
    return others.length >= 3 ? others.at(-1)! : others.join(' ')
  }
  return givenName(person)
}

function withoutCredentials(words: string[], mixedCase: boolean): string[] {
  const end = words.findLastIndex((word, index) => index === 0 || !isCredential(word, mixedCase))
  return words.slice(0, end + 1)
}

function withoutTitles(words: string[]): string[] {
  const isTitle = (word: string) => CALL_NAME_WORDS.titles.has(keyOf(word))
  if (words.length < 2 || !isTitle(words[0]!)) return words
  const name = words.findIndex(
    (word, index) =>
      index === words.length - 1 || (index > 0 && !isTitle(word) && keyOf(word) !== 'sri'),
  )
  return words.slice(name)
}

/** "Muhammad Amir" is called Amir. */
function givenName([first = '', second]: string[]): string {
  return second && CALL_NAME_WORDS.leadingGiven.has(keyOf(first)) ? second : first
}
