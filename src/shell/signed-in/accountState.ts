import type { OrvoApiError } from '@/foundations/errors/orvoApiError'

export type AccountState = 'deleting' | 'deleted'

/** Whether a refusal at the gate means that the account itself is going or gone. */
export function accountStateOf({ problem, message }: OrvoApiError): AccountState | null {
  if (problem === 'account_deletion_pending') return 'deleting'
  if (problem === 'unauthenticated' && message.startsWith('DeletedIdentityError:')) return 'deleted'
  return null
}
