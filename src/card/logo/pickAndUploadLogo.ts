import type { Identity } from '@/foundations/api/accountRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'

import type { LogoNoun } from './logoNoun'

export type LogoSource = 'photos' | 'files' | 'website'
export type LogoChoice = { noun?: LogoNoun; website?: string | null }

export async function pickAndUploadLogo(
  _api: OrvoApi,
  _identityId: string,
  _source: LogoSource = 'photos',
  _choice: LogoChoice = {},
): Promise<Identity | null> {
  return null
}
