import { isOrvoApiError } from '@/foundations/errors/orvoApiError'

export type DeletionFailure = { id: string; error: unknown }
export type DeletionResult = { deleted: string[]; failed: DeletionFailure[] }

/** Deletes records one after another. Once the connection is lost, the rest is not even tried. */
export async function deleteEach(
  ids: readonly string[],
  deleteOne: (id: string) => Promise<unknown>,
): Promise<DeletionResult> {
  const deleted: string[] = []
  const failed: DeletionFailure[] = []
  for (const [index, id] of ids.entries()) {
    try {
      await deleteOne(id)
      deleted.push(id)
    } catch (error) {
      const code = isOrvoApiError(error) ? error.code : null
      if (code === 'network') {
        failed.push(...ids.slice(index).map((untried) => ({ id: untried, error })))
        break
      }
      // Already gone, as was wanted.
      if (code === 'not_found') deleted.push(id)
      else failed.push({ id, error })
    }
  }
  return { deleted, failed }
}
