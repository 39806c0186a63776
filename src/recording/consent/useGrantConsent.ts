import { useApiMutation } from '@/foundations/queries/useApiMutation'

/** Allows AI processing under the version of the disclosure that was shown. */
export const useGrantConsent = () =>
  useApiMutation('Allow AI processing', (api, version: string) =>
    api.grantAiProcessingConsent(version),
  )
