/** What other apps hand over through the share sheet. Both steps throw where the build lacks it. */
export type SharedPayloads = {
  /** As the system gives it: one item or a list, of a shape to be checked. */
  read(): unknown
  clear(): void
}
