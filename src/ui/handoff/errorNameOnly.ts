/** The kind of a failure, for log lines that must not carry its message. */
export const errorNameOnly = (thrown: unknown): string =>
  thrown instanceof Error ? thrown.name || 'Error' : 'NonErrorThrow'
