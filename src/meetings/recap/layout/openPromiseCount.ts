import type { RecapPage } from '../useRecapPage'

/** How many promises are still to be kept; without records, as many as the recap tells of. */
export function openPromiseCount({
  conversation,
  isBySpeaker,
  ticks,
}: Pick<RecapPage, 'conversation' | 'isBySpeaker' | 'ticks'>): number {
  if (!isBySpeaker && ticks.promises.length > 0) {
    return ticks.promises.filter(({ status }) => status === 'open').length
  }
  const { myPromises = [], theirPromises = [] } = conversation ?? {}
  return myPromises.length + theirPromises.length
}
