import type { Identity, Me } from '@/foundations/api/accountRecords'
import { api } from '@/foundations/api/functionReferences'
import { type QueryResult, useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

import { useMe } from './useMe'

export type Identities = {
  /** Those in use, the default one first. */
  identities: Identity[]
  /** The one the person works under now; absent until the account has been read. */
  active: Identity | undefined
  switchable: boolean
  query: QueryResult<Identity[]>
  me: QueryResult<Me>
  /** With the archived ones. */
  allIdentities: Identity[]
}

export function useIdentities(): Identities {
  const query = useOrvoQuery(api.identity.identities.list, {})
  const all = useOrvoQuery(api.identity.identities.list, { includeArchived: true })
  const me = useMe()

  const identities = inDisplayOrder(query.data ?? [])
  return {
    identities,
    active: me.data ? activeAmong(identities, me.data) : undefined,
    switchable: identities.length > 1,
    query,
    me,
    allIdentities: all.data ?? identities,
  }
}

const inDisplayOrder = (identities: readonly Identity[]): Identity[] =>
  identities
    .filter((identity) => !identity.archivedAt)
    .sort((a, b) => Number(b.isDefault) - Number(a.isDefault) || a.label.localeCompare(b.label))

const activeAmong = (identities: readonly Identity[], me: Me): Identity | undefined =>
  identities.find((identity) => identity.id === me.activeIdentityId) ??
  identities.find((identity) => identity.isDefault)
