import type { Me } from '@/foundations/api/accountRecords'
import { api } from '@/foundations/api/functionReferences'
import { type QueryResult, useOrvoRecord } from '@/foundations/queries/useOrvoQuery'

export const useMe = (): QueryResult<Me> =>
  useOrvoRecord(api.identity.me.get, {}, 'Your Orvo account')
