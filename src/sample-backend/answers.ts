import type { Frame } from './frame'

type Operation = (...args: never[]) => unknown
type Answered<Op> = Op extends (...args: infer Args) => infer Reply
  ? (...args: Args) => Promise<Awaited<Reply>>
  : never

/** Lets every operation of a family answer the way a server does. */
export function answered<Operations extends Record<string, Operation>>(
  { respond }: Pick<Frame, 'respond'>,
  operations: Operations,
) {
  return Object.fromEntries(
    Object.entries(operations).map(([name, operation]) => [
      name,
      (...args: never[]) => respond(() => operation(...args)),
    ]),
  ) as { [Name in keyof Operations]: Answered<Operations[Name]> }
}
