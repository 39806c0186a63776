/** Longest run of marks on one letter that is left alone. Longer runs paint over the lines around them. */
export const COMBINING_RUN_MAX = 8
/** A mark that joins the character before it. The last two are the halfwidth katakana sound marks. */
export const COMBINING_CLASS = '[\\p{M}\\uFF9E\\uFF9F]'

const LONG_RUN = new RegExp(`(${COMBINING_CLASS}{${COMBINING_RUN_MAX}})(${COMBINING_CLASS}+)`, 'gu')

export const capCombiningRuns = (text: string): string => text.replace(LONG_RUN, '$1')

/** The stretches that `capCombiningRuns` removes; `end` is the first position after a stretch. */
export const combiningExcess = (text: string): { start: number; end: number }[] =>
  Array.from(text.matchAll(LONG_RUN), ({ index, 0: run, 1: kept = '' }) => ({
    start: index + kept.length,
    end: index + run.length,
  }))
