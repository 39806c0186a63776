/**
 * Runs a step for each item, one after another. A failure keeps none of the others from its turn;
 * `mayGoOn` is asked before each.
 */
export async function eachInTurn<Item>(
  items: readonly Item[],
  step: (item: Item) => Promise<void>,
  mayGoOn: () => boolean = () => true,
): Promise<{ done: Item[]; failed: Item[]; errors: unknown[] }> {
  const done: Item[] = []
  const failed: Item[] = []
  const errors: unknown[] = []
  for (const item of items) {
    if (!mayGoOn()) break
    try {
      await step(item)
      done.push(item)
    } catch (error) {
      failed.push(item)
      errors.push(error)
    }
  }
  return { done, failed, errors }
}
