import { resourceCache } from '@clerk/expo/resource-cache'
import { tokenCache } from '@clerk/expo/token-cache'
import * as SecureStore from 'expo-secure-store'

import { describeError } from '@/foundations/errors/errorTexts'

/** Where the identity service's client keeps its token and what it needs to start offline. */
export const clerkStorage = { tokenCache, resourceCache }

/** Whether the client left a token behind; null when nobody can tell. */
export async function hasSavedClientToken(): Promise<boolean | null> {
  try {
    const token = await SecureStore.getItemAsync('__clerk_client_jwt', {
      keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK,
    })
    return Boolean(token)
  } catch (failure) {
    console.warn(
      `[auth] could not check the Keychain for a Clerk client token: ${describeError(failure)}`,
    )
    return null
  }
}
