/** Consonants only, so that no code spells a word. */
const USER_CODE = /^[BCDFGHJKLMNPQRSTVWXZ]{8}$/

/** The code a Mac shows, as it is written; null for a text that cannot be one. */
export function normalizeUserCode(text: string): string | null {
  const letters = text.toUpperCase().replace(/[\s-]/g, '')
  return USER_CODE.test(letters) ? `${letters.slice(0, 4)}-${letters.slice(4)}` : null
}
