/** What a page or a pane shows: a meeting's recap or a person. */
export type RecordReference = { kind: 'recap' | 'person'; id: string }

type MaybeRecord = RecordReference | null | undefined

export const sameRecord = (one: MaybeRecord, other: MaybeRecord): boolean =>
  Boolean(one && other && one.kind === other.kind && one.id === other.id)

export const recordKey = ({ kind, id }: RecordReference): string => `${kind}:${id}`
