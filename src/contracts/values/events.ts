import type { DomainContext, UserId } from '../identifiers'

/** Something that happened in an account, for whoever wants to act on it. */
export type DomainEvent<Type extends string = string, Payload extends object = object> = {
  readonly type: Type
  readonly eventId: string
  readonly occurredAt: Date
  readonly userId: UserId
  readonly payload: Payload
}

export const createEvent = <Type extends string, Payload extends object>(
  type: Type,
  userId: UserId,
  payload: Payload,
  context: DomainContext,
): DomainEvent<Type, Payload> => ({
  type,
  eventId: context.ids.uuid(),
  occurredAt: context.now,
  userId,
  payload,
})
