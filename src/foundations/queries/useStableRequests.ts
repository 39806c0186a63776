import { useKept } from '@/foundations/api/useKept'

/**
 * A set of requests for the backend client, made anew only when the key changes. The client compares
 * sets by identity, so a new one at every render would renew every subscription.
 */
export const useStableRequests = useKept
