/** What a browser keeps with one tab, also over a reload. Any use may throw where storage is switched off. */
export type PageStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> & {
  keys(): readonly string[]
}
