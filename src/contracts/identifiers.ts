import { err, DomainError, failField, InvariantError, ok, type Result } from './results'

export const ID_KINDS = [
  'UserId',
  'IdentityId',
  'PersonId',
  'CardId',
  'ShareBackId',
  'MeetingId',
  'RecordingId',
  'TranscriptId',
  'RecapId',
  'RecapRevisionId',
  'FollowupId',
  'ReminderId',
  'ProcessingJobId',
  'AccountJobId',
  'PersonEventId',
  'SelfieId',
  'PromiseId',
  'FactId',
  'EntityId',
] as const
export type IdKind = (typeof ID_KINDS)[number]

/** A text that is an id of one kind. Plain text fits, the id of another kind does not. */
export type Id<Kind extends IdKind> = string & { readonly __idKind?: Kind }

export type UserId = Id<'UserId'>
export type IdentityId = Id<'IdentityId'>
export type PersonId = Id<'PersonId'>
export type CardId = Id<'CardId'>
export type ShareBackId = Id<'ShareBackId'>
export type MeetingId = Id<'MeetingId'>
export type RecordingId = Id<'RecordingId'>
export type TranscriptId = Id<'TranscriptId'>
export type RecapId = Id<'RecapId'>
export type RecapRevisionId = Id<'RecapRevisionId'>
export type FollowupId = Id<'FollowupId'>
export type ReminderId = Id<'ReminderId'>
export type ProcessingJobId = Id<'ProcessingJobId'>
export type AccountJobId = Id<'AccountJobId'>
export type PersonEventId = Id<'PersonEventId'>
export type SelfieId = Id<'SelfieId'>
export type PromiseId = Id<'PromiseId'>
export type FactId = Id<'FactId'>
export type EntityId = Id<'EntityId'>

export type IdSource = { uuid(): string }

/** What a rule needs of the world: fresh ids and the present. */
export type DomainContext = { readonly ids: IdSource; readonly now: Date }

const UUID = /^[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i

export const isUuid = (text: string): boolean => UUID.test(text)

const notAnId = (kind: IdKind) => `must be a UUID (${kind})`

export function parseId<Kind extends IdKind>(
  kind: Kind,
  raw: string,
  path = 'id',
): Result<Id<Kind>> {
  const text = raw.trim()
  return isUuid(text) ? ok(text.toLowerCase()) : failField(path, notAnId(kind))
}

/** All of the ids, or one failure that names the position of every text that is none. */
export function parseIds<Kind extends IdKind>(
  kind: Kind,
  raws: readonly string[],
  path: string,
): Result<Id<Kind>[]> {
  const texts = raws.map((raw) => raw.trim())
  const details = texts.flatMap((text, position) =>
    isUuid(text) ? [] : [{ path: `${path}.${position}`, reason: notAnId(kind) }],
  )
  return details.length > 0
    ? err(DomainError.validation(details))
    : ok(texts.map((text) => text.toLowerCase()))
}

/** For a text that is already known to be an id. */
export function brandId<Kind extends IdKind>(kind: Kind, value: string): Id<Kind> {
  if (!isUuid(value)) throw new InvariantError(`Expected a UUID for ${kind}.`)
  return value.toLowerCase()
}

export const nextId = <Kind extends IdKind>(ids: IdSource, kind: Kind): Id<Kind> =>
  brandId(kind, ids.uuid())
