import type { Identity } from '@/foundations/api/accountRecords'

export type LogoNoun = 'logo' | 'photo'

/** A business shows its logo, a person their photo. */
export const logoNoun = (identity: Pick<Identity, 'kind'>): LogoNoun =>
  identity.kind === 'business' ? 'logo' : 'photo'
