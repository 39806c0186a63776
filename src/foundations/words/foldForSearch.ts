/** The text as a search compares it: without accents, capitals and ligatures. */
export const foldForSearch = (text: string): string =>
  text.normalize('NFKD').replace(/\p{M}/gu, '').toLowerCase()
